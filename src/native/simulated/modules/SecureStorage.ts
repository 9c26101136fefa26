import { secureRecords } from '../../secureRecords';
import { defineModule } from '../defineModule';
import { secretTexts } from '../secretTexts';

const texts = secretTexts('phone-secure-storage');

export const secureStorage = defineModule('SecureStorage', {
  calls: () => secureRecords(texts),
  secrets: { set: [2] },
  reset: texts.clear,
});

import { secureRecords } from '../secureRecords';
import type { PhoneModule } from './PhoneModule';
import { secureTexts } from './secureTexts';

export const secureStorage: PhoneModule<'SecureStorage'> = {
  calls: secureRecords(secureTexts('secure-storage')),
};

import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { actuatedNormalize } from '@/platform/system/windowSize';
import { clientAction } from './errorScreenActions';
import { ErrorScreenTypes, getErrorScreenData } from './getErrorScreenData';

/** The defaults for the first button of this card and of similar ones. */
const CUSTOM_BUTTON = {
  value: {
    buttonColor: 'white',
    buttonTextColor: '#344054',
    borderRadius: actuatedNormalize(8),
    title: 'Cancel',
    type: 'AndroidEvent',
    buttonTextSize: 16,
    buttonTextWeight: '600',
    buttonViewType: 'OUTLINE' as const,
    style: { flex: 1 },
  },
  action: clientAction('CALLBACK_FUNCTION', {
    tracking: { bottomsheet_type: 'qr_scan_failed', ck: 'invalid_qr_try_again_clicked' },
  }),
};

/** A card that leads to the system settings, where a blocked permission can be granted. */
export const settingsCard = (
  close: () => void,
  tracking = CUSTOM_BUTTON.action.tracking,
  marginBottom?: number,
) =>
  getErrorScreenData(
    ErrorScreenTypes.SETTINGS,
    false,
    closingButton(close, { title: 'Cancel', buttonTextWeight: 'semibold' }, tracking),
    marginBottom,
  );

/** A first button that closes the card's sheet. */
export function closingButton(
  callback: () => void,
  value: ButtonValue,
  tracking = CUSTOM_BUTTON.action.tracking,
): RenderableComponent<ButtonValue> {
  return {
    value: { ...CUSTOM_BUTTON.value, ...value },
    action: { ...CUSTOM_BUTTON.action, tracking, params: { callback } },
  };
}

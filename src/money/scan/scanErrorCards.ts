import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { actuatedNormalize } from '@/platform/system/windowSize';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import {
  ErrorScreenTypes,
  getErrorScreenData,
} from '@/serverPages/actions/errorScreens/getErrorScreenData';

/** What the buttons of both cards have in common. */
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
    closing(close, { title: 'Cancel', buttonTextWeight: 'semibold' }, tracking),
    marginBottom,
  );

export const invalidCodeCard = (close: () => void, title: 'Try again' | 'Retry') =>
  getErrorScreenData(
    ErrorScreenTypes.INVALID_QR,
    false,
    closing(close, { title, buttonTextWeight: 'semibold', buttonViewType: 'SOLID' }),
  );

function closing(
  callback: () => void,
  value: ButtonValue,
  tracking = CUSTOM_BUTTON.action.tracking,
): RenderableComponent<ButtonValue> {
  return {
    value: { ...CUSTOM_BUTTON.value, ...value },
    action: { ...CUSTOM_BUTTON.action, tracking, params: { callback } },
  };
}

import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import { isIOS } from '@/platform/system/platform';
import type { ErrorScreenData } from './errorCatalogue';
import { ClosePageAction, clientAction } from './errorScreenActions';
import { ErrorScreenSecondaryButtonStyle, ErrorScreenSolidButtonStyle } from './errorScreenStyles';

/**
 * The ready-made error cards for sheets: one for missing permissions and one for a code that can't
 * be scanned. The error screens have other types, which are in `ErrorScreenType`.
 */
export const ErrorScreenTypes = { SETTINGS: 'settings', INVALID_QR: 'invalid_qr' } as const;
export type ErrorScreenTypes = (typeof ErrorScreenTypes)[keyof typeof ErrorScreenTypes];

type Button = RenderableComponent<ButtonValue>;

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * Builds a ready-made card. `firstButton` replaces its first button. With `popScreen`, the buttons
 * of the settings card close the screen before they act.
 */
export function getErrorScreenData(
  kind: ErrorScreenTypes,
  popScreen: boolean,
  firstButton?: Button,
  marginBottom?: number,
): ErrorScreenData {
  return kind === ErrorScreenTypes.INVALID_QR
    ? invalidQrCard(firstButton)
    : settingsCard(popScreen, firstButton, marginBottom);
}

function invalidQrCard(firstButton: Button = tryAgain): ErrorScreenData {
  return {
    type: '',
    title: {
      value: {
        text: "We couldn't scan this QR",
        style: {
          fontSize: normalizeHorizontal(20),
          fontWeight: 'semibold',
          color: tesselColors.gray[900],
          lineHeight: normalizeHorizontal(24),
        },
      },
    },
    description: {
      value: {
        text: 'It may not be a valid UPI QR or might be damaged. Try again or ask the merchant for a different QR code',
        style: {
          fontSize: normalizeHorizontal(16),
          fontWeight: 'normal',
          color: tesselColors.gray[400],
          lineHeight: normalizeHorizontal(24),
        },
      },
    },
    style: {
      gap: normalizeVertical(20),
      flexDirection: 'column',
      alignItems: 'flex-start',
      justifyContent: 'flex-start',
    },
    buttons: [firstButton],
  };
}

const tryAgain: Button = {
  value: {
    buttonColor: 'white',
    buttonTextColor: '#344054',
    borderRadius: normalizeHorizontal(8),
    title: 'Try Again',
    type: 'AndroidEvent',
    buttonTextSize: normalizeHorizontal(16),
    buttonTextWeight: 'bold',
    buttonViewType: 'SOLID',
    style: { flex: 1 },
  },
  action: ClosePageAction,
};

function settingsCard(
  popScreen: boolean,
  firstButton: Button | undefined,
  marginBottom: number | undefined,
): ErrorScreenData {
  const deviceAction = (type: string): Action =>
    clientAction(type, { params: { popScreen }, tracking: { random: 'text' } });
  const exit: Button = {
    value: { ...ErrorScreenSecondaryButtonStyle, title: 'Exit', style: { flex: 1 } },
    action: deviceAction(ActionTypes.NATIVE_EXIT_APP),
  };
  const openSettings: Button = {
    value: {
      ...ErrorScreenSolidButtonStyle,
      title: 'Open settings',
      style: { flex: 1, marginBottom },
    },
    action: deviceAction(ActionTypes.NATIVE_OPEN_SETTINGS),
  };
  return {
    type: '',
    title: {
      value: {
        text: 'To grant permissions, go to your Device settings » Permissions » Allow',
        style: {
          fontSize: 20,
          fontWeight: 'medium',
          color: tesselColors.gray[800],
          lineHeight: 24,
        },
      },
    },
    style: {
      justifyContent: 'space-between',
      gap: normalizeVertical(20),
      flexDirection: 'column',
    },
    // On iOS there is no first button: an app can't close itself there, and the system's settings
    // have a way back to the app.
    buttons: isIOS ? [{}, openSettings] : [firstButton ?? exit, openSettings],
  };
}

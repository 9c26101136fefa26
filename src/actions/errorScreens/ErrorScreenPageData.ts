import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { ImageValue } from '@/network/wire/ImageValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { isIOS } from '@/platform/system/platform';
import {
  BackToPartnerCardAction,
  CancelIntentAction,
  ClientRefetchPageAction,
  ClientRetriggerAction,
  ClientRetriggerUserStateAction,
  ClosePageAction,
  ErrorScreenNavigationAction,
  ExitAppAction,
  iOSClientSendMessageAction,
  NoInternetAction,
  ReauthenticateAction,
  reported,
  RetryBindingAction,
  UserLogoutAction,
} from './errorScreenActions';
import type { ErrorScreenData } from './ErrorScreenData';
import {
  DescriptionContainerStyle,
  ErrorScreenDescriptionStyle,
  ErrorScreenRichActionCardBSCommonStyle,
  ErrorScreenRichActionCardCommonStyle,
  ErrorScreenSecondaryButtonStyle,
  ErrorScreenSolidButtonStyle,
  ErrorScreenTitleStyle,
  ErrorSheetDescriptionStyle,
  ErrorSheetTitleStyle,
  TitleContainerStyle,
} from './errorScreenStyles';
import type { ErrorScreenType } from './ErrorScreenType';
import { ImageURLs, type ImageConstants } from './ImageURLs';

type Button = RenderableComponent<ButtonValue>;

function picture(name: ImageConstants, width = 200, height = 200): ImageValue {
  return { type: 'failure_image', source: ImageURLs[name], width, height };
}

const offline: ImageValue = {
  type: 'failure_image',
  requireSource: IMAGE_ASSETS.NO_INTERNET_FOUND,
  width: 200,
  height: 200,
};

/** A size alone: nothing is drawn. */
const noPicture: ImageValue = { type: 'failure_image', width: 155, height: 120 };

function text(value: Partial<RichTextValue>): RichTextValue {
  return { type: '', showClipboard: false, ...value };
}

function solid(title: string, action: Action): Button {
  return { value: { ...ErrorScreenSolidButtonStyle, title, style: { flex: 1 } }, action };
}

function outline(title: string, action: Action): Button {
  return { value: { ...ErrorScreenSecondaryButtonStyle, title, style: { flex: 1 } }, action };
}

/** A full page; its texts have the looks of one unless they are given with their own. */
function screen(
  icon: ImageValue | undefined,
  title: string | RichTextValue,
  description: string | RichTextValue,
  ...buttons: Button[]
): ErrorScreenData {
  return {
    style: ErrorScreenRichActionCardCommonStyle,
    icon,
    title: {
      value:
        typeof title === 'string'
          ? text({ text: title, style: ErrorScreenTitleStyle, containerStyle: TitleContainerStyle })
          : title,
    },
    description: {
      value:
        typeof description === 'string'
          ? text({
              text: description,
              style: ErrorScreenDescriptionStyle,
              containerStyle: DescriptionContainerStyle,
            })
          : description,
    },
    buttons,
  };
}

const weakConnection =
  "Looks like your connection is a bit weak once the signal improves, we'll get everything back on track";
const technicalError = 'Looks like a technical error. Please try again';
const turnOnInternet = 'Please turn-on your mobile data or connect to Wi-Fi and try again';

const cancelPaymentTitle = text({
  text: 'Cancel Payment?',
  style: ErrorSheetTitleStyle,
  containerStyle: { marginBottom: 4 },
});

function cancelPayment(description: string, leave: Action): ErrorScreenData {
  return screen(
    undefined,
    cancelPaymentTitle,
    text({
      text: description,
      style: ErrorSheetDescriptionStyle,
      containerStyle: DescriptionContainerStyle,
    }),
    outline('Yes', leave),
    solid('NO', ClosePageAction),
  );
}

/** What each error screen shows as a full page. */
export const ErrorScreenPageData: Readonly<Record<ErrorScreenType, ErrorScreenData>> = {
  NO_SIM: screen(
    picture('DEVICE_BINDING_ERROR'),
    'No SIM found!',
    'Kindly make sure you have an active SIM on this device to proceed with device verification as per UPI guidelines',
    solid('Retry Later', reported(ErrorScreenNavigationAction, 'TryAgain')),
  ),
  AUTHENTICATION_REQUIRED: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Kavora is locked!',
    'Authentication is required to access the Kavora app',
    solid('Unlock now', ReauthenticateAction),
  ),
  FLASH_SMS_RECEIVED: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Flash SMS Received',
    text({
      text: 'Kindly disable Flash SMS, or change default SMS app and retry again!',
      style: ErrorScreenDescriptionStyle,
    }),
    solid('Try Again', RetryBindingAction),
  ),
  PERMISSIONS_MISSING: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Permissions not found!',
    'Kindly provide Phone State permissions from App Settings, we need this to verify your UPI Session',
    {
      value: {
        buttonColor: 'white',
        buttonTextColor: '#344054',
        title: 'Exit',
        type: 'AndroidEvent',
        buttonTextWeight: '600',
        buttonViewType: 'OUTLINE',
        style: { flex: 1 },
      },
      action: { ...ExitAppAction, tracking: { random: 'text' } },
    },
  ),
  SOMETHING_WENT_WRONG: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Something went wrong',
    technicalError,
    solid('Retry', ClientRefetchPageAction),
  ),
  SOMETHING_WENT_WRONG_RETRY_SIM_SELECT: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Something weird happened',
    'Looks like it needs a little push. Try again',
    solid('Try again', ErrorScreenNavigationAction),
  ),
  SWITCHED_APP: screen(
    picture('DEVICE_BINDING_ERROR'),
    'You switched to another app',
    'Kindly do not press back or switch apps while we are verifying your details',
    solid('Try again', RetryBindingAction),
  ),
  CANCEL_PAY: cancelPayment(
    'You will be redirected back to source application',
    CancelIntentAction,
  ),
  CANCEL_PAY_INTERNAL: cancelPayment(
    'You will be redirected back to source page',
    BackToPartnerCardAction,
  ),
  EXIT_APP: {
    ...screen(
      undefined,
      text({
        text: 'Exit?',
        style: ErrorScreenTitleStyle,
        textColor: '#4D43FE',
        containerStyle: { marginBottom: 4 },
      }),
      'Confirm to Exit App',
      outline('Yes', ExitAppAction),
      solid('NO', ClosePageAction),
    ),
    style: ErrorScreenRichActionCardBSCommonStyle,
  },
  AIRPLANE_MODE_ON: screen(
    noPicture,
    'Airplane mode is turned-on',
    'Please turn-off the airplane mode and try again',
    solid('Try again', RetryBindingAction),
  ),
  NO_INTERNET: screen(
    offline,
    'Internet is not available',
    turnOnInternet,
    solid('Try again', reported(NoInternetAction, 'TryAgain')),
  ),
  NO_INTERNET_APP_ENTRY: screen(offline, 'Internet is not available', turnOnInternet),
  NO_INTERNET_GO_BACK: screen(
    noPicture,
    'Internet is not available',
    turnOnInternet,
    solid('Try again', ClosePageAction),
  ),
  INVALID_QR: screen(
    undefined,
    'Invalid QR',
    'Please try scanning another QR to make the payment',
    solid('Retry', ClosePageAction),
  ),
  SMS_FAILURE: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Unable to send SMS',
    isIOS
      ? 'There was an issue while sending SMS.'
      : 'Check if the selected SIM has an active SMS pack and internet connection',
    solid('Try again', RetryBindingAction),
    outline('Logout', reported(UserLogoutAction, 'Logout')),
  ),
  BINDING_THRESHOLD_REACHED: screen(
    picture('BINDING_THRESHOLD_REACHED'),
    'Bank is taking more time',
    'Looks like our banking partner is facing some technical error, please try again',
    solid('Try again', RetryBindingAction),
  ),
  LOW_CONNECTIVITY: screen(
    offline,
    'Low connectivity',
    weakConnection,
    solid('Try again', ClientRefetchPageAction),
  ),
  LOW_CONNECTIVITY_USER_STATE: screen(
    picture('LOW_CONNECTIVITY'),
    'Low connectivity',
    weakConnection,
    solid('Try again', ClientRetriggerUserStateAction),
  ),
  SOMETHING_WENT_WRONG_USER_STATE: screen(
    picture('LOW_CONNECTIVITY'),
    'Something went wrong',
    technicalError,
    solid('Try again', ClientRetriggerUserStateAction),
  ),
  SOMETHING_WENT_WRONG_GO_BACK: screen(
    picture('DEVICE_BINDING_ERROR'),
    'Something went wrong',
    technicalError,
    solid('Try Again', ClosePageAction),
  ),
  MOBILE_DATA_NOT_PRESENT: screen(
    picture('MOBILE_DATA_ERROR', 156, 214),
    'Mobile data is switched-off',
    text({
      text: 'Please turn-on your mobile data and try again.',
      style: ErrorScreenDescriptionStyle,
    }),
    solid('Try Again', iOSClientSendMessageAction),
  ),
  LOW_CONNECTIVITY_GO_BACK: screen(
    picture('LOW_CONNECTIVITY'),
    'Low connectivity',
    weakConnection,
    solid('Try again', ClosePageAction),
  ),
  RETRY_SEND_MONEY_ACTION: screen(
    picture('TXN_PENDING', 120, 120),
    'Payment pending',
    'Payment pending, press refresh the payment status',
    solid('Refresh', ClientRetriggerAction),
  ),
};

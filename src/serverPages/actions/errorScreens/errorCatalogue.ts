/*
 * Holds the built-in error screens as data and picks the one to show. The entries of
 * `ErrorScreenPageData` are put together once, when the module loads, by small helpers for
 * pictures, texts and buttons, and this also settles the wording that depends on the platform.
 * Later, `ClientErrorScreenPageBuilder` looks up an entry by its type and returns it as it is, or
 * a restyled copy for a sheet or for the SMS error on iOS. Entries and style constants are shared
 * between calls, so a variant must be a copy and never a change in place.
 */
import { ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { RichActionCard } from '@/network/wire/card';
import type { ServerTextStyle } from '@/network/wire/style';
import type {
  ButtonValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
} from '@/network/wire/value';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { staticImage } from '@/platform/assets/staticImage';
import { ownEntry } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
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
  RetryBindingAction,
  UserLogoutAction,
  withErrorTracking,
} from './errorScreenActions';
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

/** The types of the error screens that are built into the app. */
export const ErrorScreenType = sameText(
  'NO_SIM',
  'SWITCHED_APP',
  'AIRPLANE_MODE_ON',
  'NO_INTERNET',
  'NO_INTERNET_APP_ENTRY',
  'SMS_FAILURE',
  'CANCEL_PAY',
  'CANCEL_PAY_INTERNAL',
  'EXIT_APP',
  'SOMETHING_WENT_WRONG',
  'SOMETHING_WENT_WRONG_RETRY_SIM_SELECT',
  'RETRY_SEND_MONEY_ACTION',
  'FLASH_SMS_RECEIVED',
  'PERMISSIONS_MISSING',
  'AUTHENTICATION_REQUIRED',
  'MOBILE_DATA_NOT_PRESENT',
  'BINDING_THRESHOLD_REACHED',
  'LOW_CONNECTIVITY',
  'LOW_CONNECTIVITY_USER_STATE',
  'SOMETHING_WENT_WRONG_USER_STATE',
  'SOMETHING_WENT_WRONG_GO_BACK',
  'LOW_CONNECTIVITY_GO_BACK',
  'NO_INTERNET_GO_BACK',
  'INVALID_QR',
);
/**
 * The type has the same name as the object above, so `ErrorScreenType.NO_SIM` is a value and
 * `ErrorScreenType` alone is the union of the names. `ErrorScreenPageData` is a `Record` over this
 * union, so a name added above doesn't compile until it has a screen.
 */
export type ErrorScreenType = keyof typeof ErrorScreenType;

/** The content of an error screen. It is a card with at most one picture. */
export interface ErrorScreenData extends RichActionCard {
  /**
   * With a single image here, `forSheet` can set a width and a height on it directly.
   */
  icon?: ImageValue;
}

/**
 * Builds the content of an error screen. `pageScreenType` is "BottomSheet" for a sheet, and any
 * other value means a full page. For an unknown type, the screen says that something went wrong,
 * and its button goes back.
 */
export function ClientErrorScreenPageBuilder(
  type: string,
  pageScreenType?: string,
  bottomInset = 0,
): ErrorScreenData {
  // The type is any string, for example one from a route. `ownEntry` finds only the catalogue's
  // own keys, so a name like `constructor` leads to the fallback and not to an inherited member.
  const screen =
    ownEntry(ErrorScreenPageData, type) ?? ErrorScreenPageData.SOMETHING_WENT_WRONG_GO_BACK;
  // This check comes before the one for the SMS error, so a sheet never gets the extra margin. On
  // iOS, `RenderErrorScreen` already pads a sheet by the bottom inset, and both together would
  // leave a double gap.
  if (pageScreenType === ScreenType.BottomSheet) {
    return forSheet(screen);
  }
  // The card and its style are both copied, because the style object belongs to nearly the whole
  // catalogue and a margin written into it would show up on other pages. With an inset of 34, the
  // SMS error on iOS gets `marginBottom: 34`. If the caller passes no inset, the margin is 0.
  return type === 'SMS_FAILURE' && isIOS
    ? { ...screen, style: { ...screen.style, marginBottom: bottomInset } }
    : screen;
}

/**
 * Derives the sheet from the full page, so the wording and the buttons exist only once. Each level
 * that changes is copied, and the rest, such as the list of buttons, is still the object of the
 * catalogue.
 */
function forSheet(screen: ErrorScreenData): ErrorScreenData {
  // The picture gets one fixed size whatever it had before: 200 by 200 becomes 132 by 132, and so
  // does the 156 by 214 of `MOBILE_DATA_NOT_PRESENT`. A card without a picture or a style stays
  // without it, because `&&` passes `undefined` on.
  return {
    ...screen,
    style: screen.style && ErrorScreenRichActionCardBSCommonStyle,
    icon: screen.icon && { ...screen.icon, width: 132, height: 132 },
    title: restyled(screen.title, ErrorSheetTitleStyle),
    description: restyled(screen.description, ErrorSheetDescriptionStyle),
  };
}

/**
 * Replaces only the `style` of a text. Its other fields stay, so the title of `EXIT_APP` keeps its
 * `textColor` and its container's margin in a sheet. A missing text, or one without a value, is
 * returned unchanged.
 */
function restyled(
  text: RenderableComponent<RichTextValue> | undefined,
  style: ServerTextStyle,
): RenderableComponent<RichTextValue> | undefined {
  return text?.value ? { ...text, value: { ...text.value, style } } : text;
}

const illustrations = 'device_binding/errors/Device_Binding_Illustrations';

/**
 * The addresses of the pictures on error screens. The app contains copies of all except the last.
 */
export const ImageURLs = {
  DEVICE_BINDING_ERROR: staticImage(`${illustrations}/unable_to_send_sms.png`),
  NO_INTERNET_CONNECTION: staticImage(`${illustrations}/unable_to_send_sms.png`),
  BINDING_THRESHOLD_REACHED: staticImage('device_binding/errors/threshold_exceeded.png'),
  LOW_CONNECTIVITY: staticImage(`${illustrations}/internet_is_not_avalable.png`),
  MOBILE_DATA_ERROR: staticImage(`${illustrations}/device_binding_failed.png`),
  TXN_PENDING: staticImage('transaction/status/pending_txn.png'),
  SYNC_PROGRESS: staticImage('transaction/docSearchIcon.png'),
};
export type ImageConstants = keyof typeof ImageURLs;

type Button = RenderableComponent<ButtonValue>;

/**
 * The size applies to the full page only, since `forSheet` overwrites it. Because `name` is a key
 * of `ImageURLs`, a misspelt picture is a compile error.
 */
function picture(name: ImageConstants, width = 200, height = 200): ImageValue {
  return { type: 'failure_image', source: ImageURLs[name], width, height };
}

/**
 * Takes its image from the app's assets through `requireSource`, where `picture` sets an address
 * as `source`. Several entries refer to this one object, so a new size here changes them together.
 */
const offline: ImageValue = {
  type: 'failure_image',
  requireSource: IMAGE_ASSETS.NO_INTERNET_FOUND,
  width: 200,
  height: 200,
};

/** A picture with a size but without a source, so nothing is drawn. */
const noPicture: ImageValue = { type: 'failure_image', width: 155, height: 120 };

/**
 * Adds the two fields that the texts of this catalogue don't set themselves. `value` is spread
 * last, so a caller could still override them.
 */
function text(value: Partial<RichTextValue>): RichTextValue {
  return { type: '', showClipboard: false, ...value };
}

/**
 * `title` and `style` come after the shared button style and therefore win over the same fields in
 * it. `flex: 1` gives buttons that stand side by side equal widths. The action belongs next to
 * `value`, not inside it.
 */
function solid(title: string, action: Action): Button {
  return { value: { ...ErrorScreenSolidButtonStyle, title, style: { flex: 1 } }, action };
}

/**
 * Differs from `solid` only in the shared style. The catalogue uses it for the second choice on a
 * card, such as "Logout" beside "Try again".
 */
function outline(title: string, action: Action): Button {
  return { value: { ...ErrorScreenSecondaryButtonStyle, title, style: { flex: 1 } }, action };
}

/** Builds a full page. A title or description without a style of its own gets the standard one. */
function screen(
  icon: ImageValue | undefined,
  title: string | RichTextValue,
  description: string | RichTextValue,
  ...buttons: Button[]
): ErrorScreenData {
  // A string gets both a text style and a container style, while a ready value is taken as it is
  // and must bring what it needs. That is how `FLASH_SMS_RECEIVED` has a description in the
  // standard style but without the standard container. The buttons keep the order of the
  // arguments. With none, as for `NO_INTERNET_APP_ENTRY`, the list is empty and not `undefined`.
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

/**
 * This text and the next two are each used by several entries that look alike but differ in what
 * their button does. After weak reception, for example, `LOW_CONNECTIVITY` loads the page again,
 * `LOW_CONNECTIVITY_USER_STATE` repeats the user-state request and `LOW_CONNECTIVITY_GO_BACK`
 * closes the page. A new wording reaches all the entries that share it.
 */
const weakConnection =
  "Looks like your connection is a bit weak once the signal improves, we'll get everything back on track";
const technicalError = 'Looks like a technical error. Please try again';
const turnOnInternet = 'Please turn-on your mobile data or connect to Wi-Fi and try again';

/**
 * Already has the title style of a sheet, so restyling it in `forSheet` makes no difference to its
 * look.
 */
const cancelPaymentTitle = text({
  text: 'Cancel Payment?',
  style: ErrorSheetTitleStyle,
  containerStyle: { marginBottom: 4 },
});

/**
 * Builds the two cards that ask before a payment is left. They differ in the description and in
 * what "Yes" runs, which is `CancelIntentAction` or `BackToPartnerCardAction`. "NO" is the solid
 * button, and it only runs `ClosePageAction`.
 */
function cancelPayment(description: string, leave: Action): ErrorScreenData {
  // The texts are passed as ready values, because `screen` would give plain strings the larger set
  // of page styles, including the title's standard container.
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

/** The content of each error screen when it is a full page. */
export const ErrorScreenPageData: Readonly<Record<ErrorScreenType, ErrorScreenData>> = {
  NO_SIM: screen(
    picture('DEVICE_BINDING_ERROR'),
    'No SIM found!',
    'Kindly make sure you have an active SIM on this device to proceed with device verification as per UPI guidelines',
    solid('Retry Later', withErrorTracking(ErrorScreenNavigationAction, 'TryAgain')),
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
    solid('Try again', withErrorTracking(NoInternetAction, 'TryAgain')),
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
    outline('Logout', withErrorTracking(UserLogoutAction, 'Logout')),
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

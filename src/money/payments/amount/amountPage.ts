/*
 * Turns what is known about a payee into the complete data of an amount page, without asking the
 * server. Constant page data is joined with a single slot, whose header, fields and button are
 * worked out from the payee, the payment mode and the readiness. The limits of the amount are
 * fixed during that call, so a change of the payee needs a newly built page. After a refused
 * payment, the user's own input can be copied into the data of such a widget.
 */
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { QrParsedData } from '@/money/scan/qrParser';
import type { TextBoxFieldValue } from '@/network/wire/form';
import type { PageData, PageResponse, Slot } from '@/network/wire/page';
import type { SendMoneyMode } from '@/network/wire/payment';
import type { ButtonValue, HeaderValue, ImageValue } from '@/network/wire/value';
import type { AmountWidgetData, FooterWidgetData, Widget } from '@/network/wire/widget';
import { staticImage } from '@/platform/assets/staticImage';
import { DEFAULT_MERCHANT_TITLE, type QRScanSource } from '@/platform/text/paymentTexts';
import type { PlaceholderPage } from '@/serverPages/pages/placeholders/placeholderPages';
import { getAmountValidationRules } from './amountLimits';

/** The payee of an amount page, as named by the payment and known to the server. */
export interface PayeeOnPage extends QrParsedData {
  /**
   * The value `GALLERY` lowers the highest amount that the validation rules allow.
   */
  source?: QRScanSource;
  /**
   * Adds the mark beside the name. It has no influence on the limits or the locks.
   */
  merchantVerified?: boolean;
  /** The mobile number, if the payment names the payee by it. */
  number?: string;
  /** The purpose of a bill, such as its month. */
  description?: string;
  upiRequestId?: string;
}

/**
 * Builds an amount page like the server's. `AmountInputV2Page` always shows this page, and
 * `AmountInputPage` shows it until the server's page arrives.
 */
export function getAmountInputMockedData(
  payee: PayeeOnPage,
  isReady: boolean,
  mode: SendMoneyMode,
): PageResponse & { slots: [AmountSlot] } {
  return {
    pageData: amountPageData,
    pageMeta: { baseImpressionId: '5563ef62-9c08-4113-918b-7f34360afee4' },
    slots: [
      {
        slotType: 'WIDGET',
        dataId: '-1101010152',
        elementId: '1-UPI_AMOUNT_WIDGET',
        layoutParams: { backgroundColor, flex: 1, padding: '12px 24px 0px 24px' },
        widget: {
          type: 'UPI_AMOUNT_WIDGET',
          header: { value: payeeHeader(payee, mode) },
          data: {
            amountInput: amountInput(payee),
            noteInput: noteInput(payee, mode),
            payButton: { value: payButton(isReady) },
          },
        },
      },
    ],
  };
}

/**
 * Together with the tuple of one slot in the return type above, this lets callers read
 * `slots[0].widget.data` without first checking that it is there.
 */
interface AmountSlot extends Slot {
  widget: Widget<AmountWidgetData> & { data: AmountWidgetData };
}

/** Fills in the amount and note of a payment that the server has refused. */
export function withEntered(
  { amountInput, noteInput, ...data }: AmountWidgetData,
  { amount, note }: { amount: string; note: string },
): AmountWidgetData {
  // Makes new objects and leaves the given ones alone. Just the two values are replaced, so the
  // limits, the locks and the button stay as they were.
  return {
    ...data,
    amountInput: { ...amountInput, value: amount },
    noteInput: { ...noteInput, value: note },
  };
}

/** Shown while the server's amount page loads. */
export const amountInputMockResponse = (): PlaceholderPage => ({
  'REQUEST-ID': 'AMOUNT_INPUT_MOCK',
  RESPONSE: getAmountInputMockedData({}, false, 'GENERIC'),
});

/**
 * Has to stand above `amountPageData`, which reads it while the module loads. The functions
 * further up read it only when they are called.
 */
const backgroundColor = tesselPalette.color_gray_50;

/**
 * Pages built here share this object through `amountPageData`, so changing it in place would
 * change them all. It must also be declared before that constant.
 */
const footer: Widget<FooterWidgetData> = {
  type: 'KV_FOOTER_WIDGET',
  data: {
    imageValue: {
      type: 'ImageValue',
      source: staticImage('new_scanner_footer/non_powered_by_upi_logo.png'),
      alternateText: 'Powered by Upi',
      width: 360,
      height: 40,
    },
  },
};

/**
 * In milliseconds: 10 × 60 × 1,000.
 */
const TEN_MINUTES = 600_000;

/** Everything of the page except its only slot. */
export const amountPageData: PageData = {
  pageTitle: '',
  pageHash: '-1730401777',
  pageTTL: TEN_MINUTES,
  hardTTL: TEN_MINUTES,
  backTTL: TEN_MINUTES,
  layoutParams: { backgroundColor, flex: 1, padding: '0px 0px 12px 0px', theme: 'light' },
  footer,
};

/**
 * The rules are attached even if the amount is locked. A payee that says nothing about a lock
 * leaves `disabled` undefined, which differs from the note, where it is always a boolean.
 */
function amountInput(payee: PayeeOnPage): TextBoxFieldValue {
  return {
    ...textBox('amount', payee.amount),
    inputType: 'DECIMAL_PAD',
    maxCharacters: 13,
    disabled: payee.amountDisabled,
    validationRuleList: getAmountValidationRules(payee),
  };
}

/** If the amount is fixed, the note is fixed too, except for bills. */
function noteInput(
  { remarks, amountDisabled, remarksDisabled }: PayeeOnPage,
  mode: SendMoneyMode,
): TextBoxFieldValue {
  // With `amountDisabled` set, the mode `SCAN` gives a locked note and `BILLS` an open one. For
  // bills, even `remarksDisabled` has no effect.
  return {
    ...textBox('note', remarks),
    inputType: 'NO_EMOJI',
    maxCharacters: 50,
    disabled: mode !== 'BILLS' && Boolean(amountDisabled || remarksDisabled),
    validationRuleList: [],
  };
}

/**
 * The parts that both fields have in common. Callers spread it first and then add their own
 * settings. An empty value becomes undefined, so it counts as missing, while the text "0" is kept.
 */
const textBox = (name: string, value: string | undefined): TextBoxFieldValue => ({
  type: 'TextBoxFormFieldValue',
  formFieldType: 'TEXT_BOX',
  name,
  label: '',
  mandatory: false,
  value: value || undefined,
});

/**
 * The button is locked exactly as long as its shimmer is visible, because both are the opposite of
 * `isReady`.
 */
const payButton = (isReady: boolean): ButtonValue => ({
  type: 'RichButtonValue',
  title: 'Pay',
  buttonViewType: 'SOLID',
  buttonSize: 'LARGE',
  buttonColor: tesselPalette.color_primary_500,
  buttonTextColor: tesselPalette.color_gray_800,
  disabled: !isReady,
  shimmerProps: {
    shimmerWidth: 220,
    shimmerHeight: 30,
    shimmerStyle: { borderRadius: 8 },
    visible: !isReady,
  },
});

/** Name and address are shown as shimmering placeholders until they are known. */
function payeeHeader(
  { name, vpa, description, merchantVerified }: PayeeOnPage,
  mode: SendMoneyMode,
): HeaderValue {
  // A bill shows its description in the second line in place of the payee's address.
  const isBill = mode === 'BILLS';
  // In both texts, `visible` turns true once the text is known. On the button it is the other way
  // round: there it is true during the wait. Without a name or an address, the default texts stand
  // in.
  return {
    collapsed: false,
    collapsible: false,
    showActionButton: false,
    showHeader: true,
    titleValue: {
      type: 'TitleValue',
      text: name || DEFAULT_MERCHANT_TITLE,
      style: {
        color: tesselPalette.color_gray_700,
        fontSize: 24,
        fontWeight: 'semibold',
        lineHeight: 28,
        textAlign: 'left',
      },
      image: merchantVerified ? verifiedMark : undefined,
      showClipboard: false,
      shimmerDisabled: false,
      shimmerProps: {
        shimmerWidth: 220,
        shimmerHeight: 28,
        shimmerStyle: { borderRadius: 8, marginBottom: 6 },
        visible: Boolean(name),
      },
    },
    subTitleValue: {
      type: 'TitleValue',
      text: isBill ? description : `UPI ID: ${vpa || 'vpa@merchant'}`,
      style: {
        color: tesselPalette.color_gray_600,
        fontSize: 14,
        fontWeight: 'medium',
        lineHeight: 18,
      },
      showClipboard: false,
      shimmerDisabled: false,
      shimmerProps: {
        shimmerWidth: 120,
        shimmerHeight: 18,
        shimmerStyle: { borderRadius: 4 },
        visible: Boolean((isBill && description) || vpa),
      },
    },
  };
}

/**
 * Resolved once, while the module loads, and used below for both addresses of the image.
 */
const verifiedPicture = staticImage('transaction/check_verified.png');

const verifiedMark: ImageValue = {
  type: 'ImageValue',
  source: verifiedPicture,
  dynamicImageUrl: verifiedPicture,
  width: 24,
  height: 24,
};

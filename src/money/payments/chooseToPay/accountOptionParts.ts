import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import type { Action } from '@/network/wire/action';
import { BankAccountSubType } from '@/network/wire/dataSync';
import type {
  ContainerImageValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { ownEntry } from '@/platform/json';
import { TAG_ERROR_CODE, type RankedPayerAccount } from '../accounts/ranking';
import { DEFAULT_CARD_IMAGE, getIconByBankCode } from './bankIcons';

const { gray, warning, success, red } = tesselColors;

/** The line below an option's title. If it has an action, it looks like a link. */
export function optionDescription(
  text: string,
  action?: Action,
): RenderableComponent<RichTextValue> {
  return {
    value: {
      text,
      style: {
        fontWeight: action ? 'semibold' : 'normal',
        color: action ? tesselColors.secondary : gray[600],
        fontSize: 14,
        lineHeight: 18,
      },
    },
    action,
  };
}

interface TagLook {
  backgroundColor: string;
  textColor: string;
  /** Whether the tag has a button that explains it even if the account can pay. */
  isAlwaysExplained: boolean;
}

const tagLooks: Readonly<Record<TAG_ERROR_CODE, TagLook>> = {
  [TAG_ERROR_CODE.DISABLED_BANK]: look(gray[200], gray[700], true),
  [TAG_ERROR_CODE.LOW_SUCCESS_RATE]: look(warning[50], tesselPalette.color_yellow_600),
  [TAG_ERROR_CODE.NOT_ACCEPTABLE]: look(red[50], red[500], true),
  [TAG_ERROR_CODE.LOW_BALANCE]: look(red[50], red[500], true),
  [TAG_ERROR_CODE.NOT_ELIGIBLE_CC]: look(gray[100], gray[700], true),
  [TAG_ERROR_CODE.CASHBACK_ELIGIBLE]: look(success[100], success[600]),
};

function look(backgroundColor: string, textColor: string, isAlwaysExplained = false): TagLook {
  return { backgroundColor, textColor, isAlwaysExplained };
}

/** The tag of an account. If the account can't pay, a button beside the tag says why. */
export function getFormattedTagValue(
  tagCode: TAG_ERROR_CODE | undefined,
  text = '',
  tooltipText = '',
  disabled = false,
): TagValue | undefined {
  if (tagCode === undefined) {
    return undefined;
  }
  const { isAlwaysExplained, ...colours } = tagLooks[tagCode];
  const tag = { type: 'TagValue', text, ...colours };
  const isExplained = disabled || isAlwaysExplained;
  return isExplained ? { ...tag, tooltipText, actionButton: infoButton(text) } : tag;
}

const infoButton = (text: string): TagValue['actionButton'] => ({
  value: {
    type: 'RichButtonValue',
    buttonViewType: 'TOOLTIP',
    image: image(text, 24, staticImage('upi_accounts/info_circle.png')),
  },
});

/**
 * The picture of an account: a card or a bank, with the badge of the bank that keeps the account.
 */
export function buildContainerImageValueForAccounts({
  bankAccountType,
  bankAccountSubType,
  bankName,
  bankCode,
}: RankedPayerAccount): ContainerImageValue {
  const isPartnerCard =
    bankAccountType === 'CREDIT' && ownEntry(BankAccountSubType, bankAccountSubType ?? '');
  return accountImage(
    bankAccountType,
    bankName,
    isPartnerCard ? DEFAULT_CARD_IMAGE : getIconByBankCode(bankCode),
  );
}

/** The same picture for callers that know only these details of an account. */
export const ContainerImageBankMapping = (
  accountType?: string,
  bankName?: string,
  bankCode?: string,
): ContainerImageValue => accountImage(accountType, bankName, getIconByBankCode(bankCode));

function accountImage(accountType = '', bankName = '', badge: string): ContainerImageValue {
  const kind = accountType === 'CREDIT' ? 'base_credit_card' : 'base_bank';
  return {
    type: 'ContainerImageValue',
    childImagePosition: 'BOTTOM_RIGHT',
    containerViewType: 'SQUARE',
    style: { borderColor: gray[300] },
    baseImage: image(bankName, 24, staticImage(`upi_accounts/${kind}.png`)),
    childImage: image(bankName, 12, badge),
  };
}

export function image(alternateText: string, side: number, source: string): ImageValue {
  return { type: 'ImageValue', alternateText, width: side, height: side, source };
}

import type { RichCard } from '@/network/wire/card';
import type {
  ButtonValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from '@/network/wire/value';
import { UpiLiteAccountStatus, type UPILiteState } from '@/npci/UPILiteSlice';
import { listOf, textOf } from '@/platform/json';

/** The state of the wallet, as far as its cards show it. */
export interface ShownWallet {
  /** The NPCI library on this phone has the wallet. The server may say something else. */
  isBound: boolean;
  /** The balance in rupees, or "" if it is unknown. */
  balance: string | number;
  /** The wallet is active at the server. If the phone lacks it, the user can reactivate it. */
  isActive: boolean;
  isReactivating: boolean;
}

export function shownWallet({
  upiLiteCLState: { header },
  upiLiteAccountDetail,
  liteReactivating,
}: UPILiteState): ShownWallet {
  return {
    isBound: header?.isBound ?? false,
    balance: header?.upiLiteBalance ?? '',
    isActive: upiLiteAccountDetail?.accountStatus === UpiLiteAccountStatus.ACTIVE,
    isReactivating: liteReactivating,
  };
}

/** Returns the text that replaces the server's title on the home page and the management page. */
export function walletTitle(
  { isBound, balance, isActive, isReactivating }: ShownWallet,
  { cardType, displayLabel }: { cardType?: string; displayLabel: string },
): string {
  if (isBound) {
    const rupees = `₹${balance || 0}`;
    return cardType === 'BALANCE_CARD' ? rupees : `${displayLabel} Balance:  ${rupees}`;
  }
  if (!isActive) {
    return 'Activate UPI Lite';
  }
  return isReactivating ? 'Reactivating' : 'Reactivate zeniUPI Plus';
}

/** An empty balance is unknown, not low. */
const isLowBalance = (balance: string | number, lowBalanceAmount: number): boolean =>
  balance !== '' && Number(balance) < lowBalanceAmount;

/**
 * Returns the picture on the home page that invites the user to tap the card. There is none if the
 * balance is high enough.
 */
export function homePicture(
  { isBound, balance }: ShownWallet,
  lowBalanceAmount: number,
): 'LOW_BALANCE' | 'ACTIVATE' | undefined {
  if (isLowBalance(balance, lowBalanceAmount)) {
    return 'LOW_BALANCE';
  }
  return isBound && balance !== '' && !Number.isNaN(Number(balance)) ? undefined : 'ACTIVATE';
}

/** Returns the server's "low balance" tag while the balance is low. Other tags are never shown. */
export function walletTag(
  { isBound, balance }: ShownWallet,
  lowBalanceAmount: number,
  tagValue?: TagValue,
): TagValue | undefined {
  const saysLow = textOf(tagValue?.text).trim().toLowerCase() === 'low balance';
  return saysLow && isBound && isLowBalance(balance, lowBalanceAmount) ? tagValue : undefined;
}

/** Puts the balance into a description such as "Balance: none", after the first colon. */
export function walletDescription(
  { isBound, balance }: ShownWallet,
  description?: RichTextValue,
): RichTextValue | undefined {
  return isBound && description?.text
    ? { ...description, text: textOf(description.text).replace(/:.*/, () => `: ₹${balance || 0}`) }
    : description;
}

/** Replaces the picture in an icon, but keeps its size and its badge. */
export const withPicture = (icon: NonNullable<RichCard['icon']>, source: string) =>
  'baseImage' in icon ? { ...icon, baseImage: { ...icon.baseImage, source } } : { ...icon, source };

/**
 * Returns the button in the title that refreshes the balance. The other button is the animation
 * that is shown during a refresh.
 */
export const refreshButton = (
  title?: RichTextValue,
): RenderableComponent<ButtonValue> | undefined =>
  listOf(title?.actionButtons).find(({ value }) => value?.image?.source !== 'REFRESH_LOTTIE');

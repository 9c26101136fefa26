import type { RichCard } from '@/network/wire/card';
import type {
  ButtonValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from '@/network/wire/value';
import { UpiLiteAccountStatus, type UPILiteState } from '@/npci/UPILiteSlice';
import { listOf, textOf } from '@/platform/json';

/** The wallet as its cards show it. */
export interface ShownWallet {
  /** The phone has it, whatever the server holds. */
  isBound: boolean;
  /** Rupees; "" where none are known. */
  balance: string | number;
  /** The server holds it as active: a phone without it can have it back. */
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

/** What takes the place of the server's title on home and where the wallet is managed. */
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

/** The picture on home that asks for a tap; none beside a balance that is high enough. */
export function homePicture(
  { isBound, balance }: ShownWallet,
  lowBalanceAmount: number,
): 'LOW_BALANCE' | 'ACTIVATE' | undefined {
  if (isLowBalance(balance, lowBalanceAmount)) {
    return 'LOW_BALANCE';
  }
  return isBound && balance !== '' && !Number.isNaN(Number(balance)) ? undefined : 'ACTIVATE';
}

/** The server's tag, which only says that the balance is low, and only while it is. */
export function walletTag(
  { isBound, balance }: ShownWallet,
  lowBalanceAmount: number,
  tagValue?: TagValue,
): TagValue | undefined {
  const saysLow = textOf(tagValue?.text).trim().toLowerCase() === 'low balance';
  return saysLow && isBound && isLowBalance(balance, lowBalanceAmount) ? tagValue : undefined;
}

/** "Balance: none" with what the phone knows in place of what follows its first colon. */
export function walletDescription(
  { isBound, balance }: ShownWallet,
  description?: RichTextValue,
): RichTextValue | undefined {
  return isBound && description?.text
    ? { ...description, text: textOf(description.text).replace(/:.*/, () => `: ₹${balance || 0}`) }
    : description;
}

/** The icon with another picture in it. */
export const withPicture = (icon: NonNullable<RichCard['icon']>, source: string) =>
  'baseImage' in icon ? { ...icon, baseImage: { ...icon.baseImage, source } } : { ...icon, source };

/** The button of the title that has the balance read anew; another one shows how that goes. */
export const refreshButton = (
  title?: RichTextValue,
): RenderableComponent<ButtonValue> | undefined =>
  listOf(title?.actionButtons).find(({ value }) => value?.image?.source !== 'REFRESH_LOTTIE');

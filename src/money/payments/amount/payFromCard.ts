/*
 * Turns the chosen payer into the data of a one-line card. The wallet and a bank account are first
 * brought into the same `Row`, so that one layout serves both. Name and detail then become a
 * single text, in which ranges of characters carry the different styles. Whether there is an
 * account changes the action and the shimmer, but not the text.
 */
import { tesselColors } from '@/designsystem/tokens/colors';
import type { RichCard } from '@/network/wire/card';
import type { FontWeight, ServerTextStyle } from '@/network/wire/style';
import type { ImageValue, RenderableComponent } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import type { UPILiteUiDetails } from '@/platform/remoteConfig/defaults';
import type { RankedPayerAccount } from '../accounts/ranking';
import type { Payer } from '../accounts/whoPays';

/** The name and icon of the wallet. */
type WalletLook = Pick<UPILiteUiDetails, 'displayLabel' | 'liteFlashIcon'>;

/** The row that shows who pays. If there is any account, a tap opens the choice of an account. */
export function getPrimaryBankCard(
  payer: Payer,
  hasAccount: boolean,
  wallet: WalletLook,
): RenderableComponent<RichCard> {
  // Kept as a constant so that the check also narrows the type of `payer` in the choice below.
  const isWallet = payer.kind === 'WALLET';
  const { icon, name, detail, detailWeight } = isWallet
    ? walletRow(payer.balance, wallet)
    : accountRow(payer.account);
  // The ranges below rely on the single space between the parts. "Axis Bank XX2002" gives 0 to 9
  // for the name and 10 to 16 for the detail, with each end excluded.
  const text = `${name} ${detail}`;
  return {
    value: {
      type: 'RichCard',
      viewType: 'RICH_CARD',
      orientation: 'LANDSCAPE',
      style: { backgroundColor: gray[100], borderRadius: 8, paddingLeft: 16, paddingRight: 16 },
      icon: picture(icon),
      next: {
        value: {
          type: 'RichButtonValue',
          image: picture(staticImage('app/chevron_down.png'), '^'),
          style: { padding: 0 },
        },
      },
      title: {
        value: {
          type: 'RichTextValue',
          text,
          styles: detailWeight && [
            { startIndex: 0, endIndex: name.length, ...titleStyle },
            {
              startIndex: name.length + 1,
              endIndex: text.length,
              ...titleStyle,
              color: gray[600],
              fontWeight: detailWeight,
            },
          ],
          showClipboard: false,
          style: titleStyle,
          textColor: gray[800],
          shimmerDisabled: isWallet,
          shimmerProps: {
            shimmerWidth: 160,
            shimmerHeight: 22,
            visible: hasAccount,
            shimmerStyle: { borderRadius: 8 },
          },
        },
      },
    },
    action: {
      type: hasAccount ? '' : 'DISABLED',
      params: {},
      tracking: {},
      loginType: 'LOGIN_NOT_REQUIRED',
    },
  };
}

/**
 * The common form of both kinds of payer.
 */
interface Row {
  icon: string;
  name: string;
  detail: string;
  /** If missing, the detail looks like the name. */
  detailWeight?: FontWeight;
}

/**
 * The balance is inserted as it comes, without formatting: "800.00" is shown as "(Bal.: ₹800.00)".
 */
const walletRow = (balance: string | number, look: WalletLook): Row => ({
  icon: look.liteFlashIcon,
  name: look.displayLabel,
  detail: `(Bal.: ₹${balance})`,
  detailWeight: 'medium',
});

/**
 * A credit account with a subtype gets no weight for its detail, so the card has no ranges and the
 * whole text looks like the name. Missing names and numbers become empty texts, which keeps
 * "undefined" out of the row.
 */
function accountRow(account: RankedPayerAccount): Row {
  const { bankName: name = '', maskedAccountNumber = '', bankAccountSubType } = account;
  return account.bankAccountType === 'CREDIT'
    ? {
        icon: staticImage('transaction/default_selected_card.png'),
        name,
        detail: `cc ${maskedAccountNumber}`,
        detailWeight: bankAccountSubType ? undefined : 'semibold',
      }
    : {
        icon: staticImage('transaction/default_selected_bank.png'),
        name,
        detail: maskedAccountNumber,
        detailWeight: 'semibold',
      };
}

const picture = (source: string, alternateText = ''): ImageValue => ({
  type: 'ImageValue',
  source,
  width: 24,
  height: 24,
  alternateText,
});

/**
 * Read only when a card is built, after the whole module has loaded, so it can stand below the
 * functions that use it.
 */
const { gray } = tesselColors;
/**
 * The base for both ranges. The detail spreads it and then sets its own colour and weight.
 */
const titleStyle: ServerTextStyle = {
  color: gray[800],
  fontSize: 16,
  fontWeight: 'semibold',
  lineHeight: 20,
};

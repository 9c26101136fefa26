import type { DropdownFieldValue, DropdownOption } from '@/network/wire/form';
import type { ChooseToPayRequestContext } from '@/network/wire/payment';
import { isUPILiteAsPreSelectedItem, isUPILiteActivated } from '@/npci/upiLite';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import type { RankedPayerAccount } from '../accounts/ranking';
import {
  buildContainerImageValueForAccounts,
  getFormattedTagValue,
  optionDescription,
} from './accountOptionParts';
import { getUPILiteCard } from './liteOption';
import { buildUPIPinSetAction } from './paymentActions';

/** The name of the form field whose value is the id of the account that pays. */
export const ACCOUNT_FIELD = 'selectedBankAccountId';

/** The accounts that the user can choose from, and the payment that they are for. */
export interface PayerOptions {
  context: ChooseToPayRequestContext;
  /** All linked accounts in the order of their ranking. */
  accounts: readonly RankedPayerAccount[];
  preselected?: RankedPayerAccount;
  wallet: UPILiteState;
  /** Whether no account is selected at first, so that the user has to choose. */
  disableInitialSelection?: boolean;
}

export interface AccountField extends DropdownFieldValue {
  options: DropdownOption[];
  selectedOption?: DropdownOption;
}

/** The form field that lists the user's accounts, with the UPI Lite wallet among them. */
export function generateUIJson(payerOptions: PayerOptions): AccountField {
  const { context, accounts, preselected, wallet, disableInitialSelection } = payerOptions;
  const doesWalletPay = isUPILiteAsPreSelectedItem(wallet, context.amount);
  const place = isUPILiteActivated(wallet) ? walletPlace(doesWalletPay, accounts) : undefined;

  const options = accounts.map((account) => accountOption(account, context));
  if (place !== undefined) {
    options.splice(place, 0, getUPILiteCard(context.amount, wallet));
  }
  const first = doesWalletPay ? options[0]?.id : preselected?.bankAccountUniqueId;
  return {
    type: 'DropdownFormFieldValue',
    formFieldType: 'DROPDOWN',
    inputType: 'RADIO',
    displayType: 'INLINE',
    name: ACCOUNT_FIELD,
    mandatory: true,
    options,
    selectedOption: disableInitialSelection ? undefined : payingOption(options, first),
  };
}

/**
 * The wallet comes first if it pays, otherwise between the accounts that can pay and the others.
 */
function walletPlace(
  doesWalletPay: boolean,
  accounts: readonly Pick<RankedPayerAccount, 'disabled'>[],
): number {
  const firstDisabled = accounts.findIndex(({ disabled }) => disabled);
  return doesWalletPay ? 0 : firstDisabled < 0 ? accounts.length : firstDisabled;
}

/**
 * The option that is selected and that "Pay" debits. The ranking selects one until the user taps an
 * option. From then on only the tapped option can be selected, and none is while that one can't
 * pay.
 */
export function markedAccount(
  { options, selectedOption }: AccountField,
  tapped: string | undefined,
): string | undefined {
  return tapped === undefined ? selectedOption?.id : payingOption(options, tapped)?.id;
}

const payingOption = (options: readonly DropdownOption[], payer: string | undefined) =>
  options.find(({ id, disabled }) => id === payer && !disabled);

function accountOption(
  account: RankedPayerAccount,
  context: ChooseToPayRequestContext,
): DropdownOption {
  const { bankAccountUniqueId, bankName, maskedAccountNumber, bankAccountType, disabled } = account;
  const kind = bankAccountType === 'CREDIT' ? 'CC' : undefined;
  return {
    id: bankAccountUniqueId,
    type: 'IMAGE',
    title: [bankName, kind, maskedAccountNumber].filter(Boolean).join(' '),
    subtitle: account.upiPinSet
      ? optionDescription(accountKinds[bankAccountType ?? ''] ?? '')
      : optionDescription('Set UPI PIN', buildUPIPinSetAction(bankAccountUniqueId, context)),
    image: buildContainerImageValueForAccounts(account),
    disabled,
    fullWidthPress: true,
    tagValue: getFormattedTagValue(
      account.tagCode,
      account.errorMsg,
      account.tooltipText,
      disabled,
    ),
  };
}

const accountKinds: Readonly<Record<string, string | undefined>> = {
  SAVINGS: 'Bank account',
  OTHERS: 'Bank account',
  CREDIT: 'Rupay credit card',
};

/*
 * Provides gallery screens of the account sheet with made-up accounts. Each entry draws Sheet,
 * which ranks its accounts with getFilteredList and hands the result to AccountChoice, without the
 * loading done by ChooseToPayForm. Paying and closing both just go back, so no payment is started.
 */
import { useNavigation } from '@react-navigation/native';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { PayerBankAccount } from '@/npci/CLContextSlice';
import { getFilteredList, type PayeeForRanking } from '../accounts/ranking';
import { AccountChoice } from './ChooseToPayPage';

/**
 * The state is spread last, so it can replace defaults such as the account type. Id "1" gives the
 * masked number "XX1001".
 */
const account = (id: string, bankName: string, bankCode: string, state?: object) => ({
  bankAccountUniqueId: id,
  bankName,
  bankCode,
  bankAccountType: 'SAVINGS' as const,
  maskedAccountNumber: `XX100${id}`,
  enabled: true,
  linked: true,
  upiPinSet: true,
  ...state,
});

const credit = { bankAccountType: 'CREDIT' } as const;

/**
 * The accounts differ in what affects ranking and display: PIN, bank status, enabled flag, and
 * card type and subtype.
 */
const accounts: PayerBankAccount[] = [
  account('1', 'State Bank of India', '508548', { primary: true }),
  account('2', 'HDFC Bank', '607152'),
  account('3', 'Kotak Bank', '607420', { bankStatus: 'MEDIUM_SUCCESS_RATE' }),
  account('4', 'Canara Bank', '508532', { upiPinSet: false }),
  account('5', 'Yes Bank', '607223', { bankStatus: 'LOW_SUCCESS_RATE' }),
  account('6', 'IDFC Bank', '608116', { enabled: false, disableReason: 'Blocked by your bank' }),
  account('7', 'Ujjivan Small Finance Bank', '508991'),
  account('8', 'ICICI Bank', '508534', credit),
  account('9', 'Axis Bank', '607153', { ...credit, bankAccountSubType: 'AXIS_UNSECURED' }),
  account('0', 'RBL Bank', '175021', { ...credit, bankAccountSubType: 'UPSWING_SECURED' }),
];

const shop = { mcc: '5814', paymentMethodFilters: ['ALLOW_CC_UNDER_2K'] };

const sheet = (
  name: string,
  owned: readonly PayerBankAccount[],
  amount: number,
  payee: PayeeForRanking = {},
): GalleryEntry => ({
  name,
  ownScreen: true,
  // Drawn as a component of its own because Sheet calls a hook.
  draw: () => <Sheet {...{ owned, amount, payee }} />,
});

function Sheet({ owned, amount, payee }: SheetProps) {
  const { goBack } = useNavigation();
  // The payee's filters take effect here, in the ranking. The context below gets an empty list of
  // filters.
  const { sortedAccountsList, preselectedItem } = getFilteredList(owned, amount, payee, {});
  return (
    <BottomSheetPage canDismissBottomSheet onClose={goBack}>
      <AccountChoice
        context={{
          type: 'AGGREGATE_CTA',
          amount,
          mcc: payee.mcc ?? '0000',
          paymentMethodFilters: [],
          paymentAddress: 'meera@kavora',
        }}
        accounts={sortedAccountsList}
        preselected={preselectedItem}
        onPay={goBack}
      />
    </BottomSheetPage>
  );
}

interface SheetProps {
  owned: readonly PayerBankAccount[];
  amount: number;
  payee: PayeeForRanking;
}

/**
 * The entries without a payee rank for an empty one. AccountChoice takes the wallet from the
 * store, so even the entry without accounts can list one.
 */
export const gallery: GalleryEntry[] = [
  sheet('Choose to pay: a person', accounts, 500),
  sheet('Choose to pay: a shop', accounts, 1234.5, shop),
  sheet('Choose to pay: one account', accounts.slice(0, 1), 500),
  sheet('Choose to pay: no account', [], 500),
];

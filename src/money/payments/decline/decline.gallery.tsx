import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { FailedTxnResponseContext } from '@/network/wire/payment';
import { BuisnessDeclineBottomSheetPage } from './BuisnessDeclineBottomSheetPage';

const nothing = async () => undefined;

function declined(name: string, record: FailedTxnResponseContext): GalleryEntry {
  const requestContext = {
    failedTxnResponseContext: record,
    triggerAction: nothing,
    triggerCLWithBankAccount: nothing,
    chooseToPayRequestContext: {
      type: 'AGGREGATE_CTA' as const,
      amount: 600,
      mcc: '0000',
      paymentMethodFilters: [],
      paymentAddress: 'meera@kavora',
    },
  };
  const route = { params: { requestParams: { requestContext } } };
  return {
    name,
    record,
    ownScreen: true,
    draw: () => <BuisnessDeclineBottomSheetPage route={route} />,
  };
}

export const gallery: GalleryEntry[] = [
  declined('Declined: wrong PIN', {
    errorTitle: 'Wrong UPI PIN',
    errorDescription: 'No money was taken.',
    primaryCta: 'TRY_AGAIN',
    secondaryCta: 'RESET_PIN',
    tertiaryCta: 'CHANGE_PAYMENT_METHOD',
  }),
  declined('Declined: too little money', {
    errorTitle: 'Your account does not hold enough money for this payment',
    errorDescription: 'Pay less, or from another account. No money was taken.',
    primaryCta: 'RETRY_WITH_LESS_AMOUNT',
    secondaryCta: 'ADD_BANK_ACCOUNT',
  }),
  declined('Declined: nothing to do', { errorTitle: 'Declined', primaryCta: 'DONE' }),
];

import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { handleHardwareBackPress, onBackKey } from '@/navigation/backKey';
import { IntentTransactionUserAbortData } from '@/network/wire/payment';
import { IntentPayUtil } from '../IntentPayUtil';

interface IntentPayment {
  isIntentPay: boolean;
  /** Another app waits for the result: leaving the page asks whether to give the payment up. */
  isOutsideIntent: boolean;
  uri?: string;
}

const FIVE_MINUTES = 300_000;

/** Sees to it that who asked for a payment hears of its end, also when the user just walks away. */
export function useIntentHardwareBack({ isIntentPay, isOutsideIntent, uri }: IntentPayment): void {
  const navigation = useNavigation();

  // Outlives the page: the payment may go on elsewhere, or nowhere.
  useEffect(() => {
    if (isIntentPay) {
      IntentPayUtil.getInstance().closeIntentWithData({
        intentPayData: { ...IntentTransactionUserAbortData, ...(uri && { intentUpiUri: uri }) },
        intentClosePageTimeout: FIVE_MINUTES,
        isClientIntentTimeout: true,
        // Android itself would close the app, and no payment that has begun could stop it.
        ...(!isOutsideIntent && { isInAppIntent: true }),
      });
    }
  }, [isIntentPay, isOutsideIntent, uri]);

  useEffect(
    () =>
      onBackKey(() => {
        const isTaken = isOutsideIntent && navigation.isFocused();
        if (isTaken) {
          handleHardwareBackPress('IntentPay');
        }
        return isTaken;
      }),
    [isOutsideIntent, navigation],
  );
}

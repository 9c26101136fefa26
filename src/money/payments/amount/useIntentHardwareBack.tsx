import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEffect, useLayoutEffect } from 'react';
import { handleHardwareBackPress, onBackKey } from '@/navigation/backKey';
import { IntentTransactionUserAbortData } from '@/network/wire/payment';
import { backButtonIfNeeded, HeaderBackButton } from '@/serverPages/pages/root/pageHeader';
import { IntentPayUtil } from '../IntentPayUtil';

const FIVE_MINUTES = 300_000;

/**
 * Another app that asks for a payment waits for its end: leaving the page asks whether to give the
 * payment up, and that app also hears when the user just walks away. Inside the app nobody waits.
 */
export function useIntentHardwareBack(
  isOutsideIntent: boolean,
  uri?: string,
  /** Changes each time that the page is opened, also for the same payment. */
  visit?: object,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();

  // Outlives the page: the payment may go on elsewhere, or nowhere.
  useEffect(() => {
    if (isOutsideIntent) {
      IntentPayUtil.getInstance().closeIntentWithData({
        intentPayData: { ...IntentTransactionUserAbortData, ...(uri && { intentUpiUri: uri }) },
        intentClosePageTimeout: FIVE_MINUTES,
        isClientIntentTimeout: true,
      });
    }
  }, [isOutsideIntent, uri, visit]);

  useEffect(() => {
    if (!isOutsideIntent) {
      return undefined;
    }
    return onBackKey(() => {
      // Pages above this one have answers of their own.
      const isTaken = navigation.isFocused();
      if (isTaken) {
        askToCancel();
      }
      return isTaken;
    });
  }, [isOutsideIntent, navigation]);

  // Nothing may lie below, and iOS has no such key.
  useLayoutEffect(() => {
    if (!isOutsideIntent) {
      return undefined;
    }
    navigation.setOptions({ headerLeft: () => <HeaderBackButton onPress={askToCancel} /> });
    return () => navigation.setOptions({ headerLeft: backButtonIfNeeded });
  }, [isOutsideIntent, navigation]);
}

/** A payment that may have taken money can't be cancelled any more: the user goes home. */
const askToCancel = () =>
  handleHardwareBackPress(
    IntentPayUtil.getInstance().mayCancel() ? 'IntentPay' : 'PersistHomepage',
  );

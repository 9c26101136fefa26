import { useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEffect, useLayoutEffect } from 'react';
import { handleHardwareBackPress, onBackKey } from '@/navigation/backKey';
import { IntentTransactionUserAbortData } from '@/network/wire/payment';
import { backButtonIfNeeded, HeaderBackButton } from '@/serverPages/pages/root/pageHeader';
import { IntentPayUtil } from '../IntentPayUtil';

const FIVE_MINUTES = 300_000;

/**
 * If another app has asked for the payment, the back key asks whether to cancel it, and that app is
 * told of a failure if nothing happens for five minutes.
 */
export function useIntentHardwareBack(
  isOutsideIntent: boolean,
  uri?: string,
  /** Another object each time the page is opened, even for the same payment. */
  visit?: object,
): void {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();

  // This timer isn't stopped when the page closes, because the app may still wait for a result.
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
      // Pages above this one handle the back key themselves.
      const isTaken = navigation.isFocused();
      if (isTaken) {
        askToCancel();
      }
      return isTaken;
    });
  }, [isOutsideIntent, navigation]);

  // The header needs an arrow even if no page lies below, because iOS has no back key.
  useLayoutEffect(() => {
    if (!isOutsideIntent) {
      return undefined;
    }
    navigation.setOptions({ headerLeft: () => <HeaderBackButton onPress={askToCancel} /> });
    return () => navigation.setOptions({ headerLeft: backButtonIfNeeded });
  }, [isOutsideIntent, navigation]);
}

/** A payment that may have taken money can't be cancelled, so going back leads home instead. */
const askToCancel = () =>
  handleHardwareBackPress(
    IntentPayUtil.getInstance().mayCancel() ? 'IntentPay' : 'PersistHomepage',
  );

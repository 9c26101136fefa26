import type { StackNavigationOptions } from '@react-navigation/stack';
import { animateFromRight } from '@/designsystem/transitions/animateFromRight';
import { BackHandlerContextType } from '@/navigation/BackHandlerContextType';
import { handleHardwareBackPress } from '@/navigation/handleHardwareBackPress';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { HeaderBackButton } from '@/pages/root/HeaderBackButton';
import { greyHeader } from './screenOptions';

/** The amount of a payment that another app asked for is left by giving the payment up. */
export function amountOptions({ params }: { params?: object }): StackNavigationOptions {
  const { requestContext } = (params ?? {}) as Partial<PageRouteParams>;
  return {
    ...greyHeader,
    cardStyleInterpolator: animateFromRight,
    headerLeft:
      requestContext?.mode === 'INTENT'
        ? () => <HeaderBackButton onPress={askToCancelPayment} />
        : greyHeader.headerLeft,
  };
}

const askToCancelPayment = () => handleHardwareBackPress(BackHandlerContextType.IntentPay);

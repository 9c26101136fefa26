import { useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEffect, useEffectEvent, useState } from 'react';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { onBackKey } from '@/navigation/backKey';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { isIOS } from '@/platform/system/platform';
import { ClientErrorScreenPageBuilder } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { ErrorScreenWidget } from '@/serverPages/actions/errorScreens/ErrorScreen';
import { clientAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { usePageNudge } from '@/serverPages/pages/nudges/usePageNudge';
import { OverlayWidget } from '@/serverPages/pages/overlay/OverlayWidget';
import { HeaderBackButton } from '@/serverPages/pages/root/pageHeader';
import { AnimatedTransactionWidget } from '../overlay/AnimatedTransactionWidget';
import { createPayment } from './createPayment';
import { noPayment, viewOf, handlesBackKey } from './paymentFlow';

/** Runs a payment, or another operation that needs the UPI PIN, until its result is there. */
export function UPIActionPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  const navigation = useNavigation<Navigation>();
  const { handlePageNudges } = usePageNudge({ areForNextPage: true });
  const [payment, show] = useState(noPayment);
  const [{ visit, leave, refresh, pressBack }] = useState(() =>
    createPayment({ show, handlePageNudges }),
  );
  const { phase, mode = 'UPI', overlay, innerPage } = payment;
  // A swipe closes the page, so it is allowed only where the back key would close the page too.
  const canSwipeBack = !handlesBackKey(payment);

  const tap = useTapAction();
  /** Runs the back action of the page with the result. Without one, the payment decides. */
  function goBack(): boolean {
    const backAction = innerPage?.pageResponse.pageData?.hardwareBackAction;
    if (!backAction) {
      return pressBack();
    }
    tap(backAction);
    return true;
  }
  const handleBackKey = useEffectEvent(() => navigation.isFocused() && goBack());

  // The end of an effect doesn't mean that the page has closed: development mode mounts it twice.
  useEffect(() => navigation.addListener('beforeRemove', leave), [navigation, leave]);
  useEffect(() => visit(params), [visit, params]);
  // The newest listener gets the key first, so the payment listens again after each change of
  // phase.
  useEffect(() => onBackKey(() => handleBackKey()), [phase]);
  useEffect(() => {
    if (isIOS) {
      navigation.setOptions({ gestureEnabled: canSwipeBack });
    }
  }, [navigation, canSwipeBack]);

  const isOnline = useInternetConnectionStatus();
  const fetchMissedPage = useEffectEvent(() => {
    if (phase === 'RESULT_MISSING' && isOnline && navigation.isFocused()) {
      refresh();
    }
  });
  useEffect(() => fetchMissedPage(), [isOnline]);

  switch (viewOf(payment)) {
    case 'PENDING':
      return <PendingPayment url={params.url} onRefresh={refresh} onBack={pressBack} />;
    case 'INNER_PAGE':
      return (
        innerPage && (
          <AnimatedTransactionWidget {...innerPage} transactionMode={mode} onBack={goBack} />
        )
      );
    case 'OVERLAY':
      return (
        <OverlayWidget
          {...overlay}
          transactionMode={mode}
          skipYTranslate
          enableLottieLoop
          enableFooter
          applyPageMargin
        />
      );
    case 'LOADER':
      return <LottiePageLoader type={LOADER_TYPES.TXN_PROCESSING_LOADER} />;
  }
}

type Navigation = StackNavigationProp<{ page: PageRouteParams }>;

interface PendingProps {
  url: string;
  onRefresh: () => void;
  onBack: () => void;
}

/** Shown while the user doesn't know yet how the payment went. */
function PendingPayment({ url, onRefresh, onBack }: PendingProps) {
  const navigation = useNavigation<Navigation>();
  useEffect(() => {
    // On phones without a back key, this arrow is the only way out as long as "Refresh" fails.
    navigation.setOptions({
      headerLeft: () => <HeaderBackButton onPress={onBack} />,
    });
    return () => navigation.setOptions({ headerShown: false });
  }, [navigation, onBack]);

  const card = ClientErrorScreenPageBuilder('RETRY_SEND_MONEY_ACTION');
  const action = clientAction('CALLBACK_FUNCTION', { params: { callback: onRefresh } });
  return (
    <ErrorScreenWidget
      errorScreenType="RETRY_SEND_MONEY_ACTION"
      richActionCardProps={{
        ...card,
        buttons: card.buttons?.map((button) => ({ ...button, action })),
      }}
      logErrorURL={url}
      headerShown={isIOS}
    />
  );
}

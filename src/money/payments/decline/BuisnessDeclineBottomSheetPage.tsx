import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import { goBack } from '@/navigation/navigationService';
import type { FailedTxnResponseContext } from '@/network/wire/payment';
import type { ButtonValue, ImageValue } from '@/network/wire/value';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { staticImage } from '@/platform/assets/staticImage';
import { ownEntry, textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useOneAtATime } from '@/serverPages/actions/useTapAction';
import { CardIcon } from '@/serverPages/cards/PrimitiveCardView';
import type { DeclinedPayment } from '../chooseToPay/paymentActions';
import { CTATextMapping, FailedTxnCtas, genericCTAActionHandling } from './declineActions';

interface Props {
  route: { params?: { requestParams?: { requestContext?: DeclinedPayment } } };
}

/** The sheet that says why a payment was declined, with buttons for what the user can do now. */
export function BuisnessDeclineBottomSheetPage({ route: { params } }: Props) {
  const payment = params?.requestParams?.requestContext;
  return (
    <BottomSheetPage canDismissBottomSheet onClose={goBack}>
      <ErrorBoundary resetKey={payment}>
        {payment ? <Decline payment={payment} /> : null}
      </ErrorBoundary>
    </BottomSheetPage>
  );
}

function Decline({ payment }: { payment: DeclinedPayment }) {
  const { failedTxnResponseContext: decline } = payment;
  const { isWorking, pressed, press } = useRecovery(payment);
  useLoadEvents(decline);

  return (
    <View style={styles.content}>
      <CardIcon
        icon={picture}
        iconSize="LARGE"
        iconBackgroundColor={tesselColors.error[50]}
        style={styles.picture}
      />
      <TextView variant={TypographyVariant.Heading6} weight={FontWeight.Bold} style={styles.title}>
        {textOf(decline.errorTitle) || 'Transaction failed, please try again'}
      </TextView>
      <TextView variant={TypographyVariant.Body1} style={styles.description}>
        {textOf(decline.errorDescription)}
      </TextView>
      <View style={styles.buttons}>
        {buttonKinds.map((kind) => {
          const cta = ctaOf(decline, kind);
          return cta ? (
            <TesselButton
              key={kind}
              value={{ ...looks[kind], title: CTATextMapping[cta] }}
              isDisabled={isWorking}
              isLoading={isWorking && pressed === kind}
              onClick={() => press(kind, cta)}
            />
          ) : null;
        })}
      </View>
    </View>
  );
}

const buttonKinds = ['primaryCta', 'secondaryCta', 'tertiaryCta'] as const;
type ButtonKind = (typeof buttonKinds)[number];

/**
 * Returns what a button does, or `undefined` if this version of the app doesn't know it. If the
 * decline doesn't name the account that should have paid, only "Done" is offered.
 */
function ctaOf(decline: FailedTxnResponseContext, kind: ButtonKind): FailedTxnCtas | undefined {
  const cta = ownEntry(FailedTxnCtas, decline[kind] ?? '');
  return decline.bankAccountUniqueId || cta === 'DONE' ? cta : undefined;
}

/** Runs one button at a time, because two of them could start two payments. */
function useRecovery(payment: DeclinedPayment) {
  const { handler, actionState, isCalling } = useActionHandler();
  const takePress = useOneAtATime();
  const [pressed, setPressed] = useState<ButtonKind>();
  const { errorCode } = payment.failedTxnResponseContext;

  function press(kind: ButtonKind, cta: FailedTxnCtas) {
    if (isCalling()) {
      return;
    }
    takePress(() => {
      setPressed(kind);
      triggerButtonClickEvent(cta, errorCode ?? '', kind);
      return genericCTAActionHandling(cta, payment, handler);
    });
  }
  return { isWorking: actionState.isLoading, pressed, press };
}

function triggerButtonClickEvent(cta: FailedTxnCtas, errorCode: string, ctaType: ButtonKind): void {
  reportEvent('ACTION_CLICKED', EVENT_TYPE.UPI_BD_BOTTOMSHEET_CTA, ['ALL'], {
    cta,
    errorCode,
    ctaType,
  });
}

function useLoadEvents(decline: FailedTxnResponseContext): void {
  const { errorCode, primaryCta, secondaryCta, tertiaryCta } = decline;
  useEffect(() => {
    const tracker = TimeTracker.getInstance();
    tracker.addParams(TrackerEventNames.TRANSACTION, {
      buisnessDeclineFlow: true,
      erroCode: errorCode ?? '',
    });
    tracker.addCheckpoint(TrackerEventNames.TRANSACTION, 'BUSINESS_DECLINE_BS');
    reportEvent('PAGE_LOAD', EVENT_TYPE.UPI_BD_BOTTOMSHEET_LOAD, ['ALL'], {
      primaryCta,
      secondaryCta,
      tertiaryCta,
      errorCode,
    });
  }, [errorCode, primaryCta, secondaryCta, tertiaryCta]);
}

const picture: ImageValue = {
  source: staticImage('transaction/status/buisness_decline_bs.png'),
  alternateText: 'Error text',
  width: 48,
  height: 48,
  containerViewType: 'SQUARE',
  style: { borderColor: tesselColors.error[100] },
};

const button: ButtonValue = { buttonSize: 'LARGE', buttonTextWeight: 'semibold' };

const looks: Readonly<Record<ButtonKind, ButtonValue>> = {
  primaryCta: { ...button, buttonViewType: 'SOLID' },
  secondaryCta: { ...button, buttonViewType: 'OUTLINE' },
  tertiaryCta: { ...button, buttonTextColor: tesselColors.secondary },
};

const styles = StyleSheet.create({
  content: { paddingHorizontal: 24, marginBottom: isIOS ? 45 : 24 },
  picture: { marginVertical: 20 },
  title: { fontSize: 20, lineHeight: 24 },
  description: { fontSize: 16, lineHeight: 20, marginTop: 12, marginBottom: 24 },
  buttons: { gap: 16 },
});

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import type { OtpFieldData } from '@/network/wire/form';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { now } from '@/platform/chance';
import { isIOS } from '@/platform/system/platform';
import { formatMsToS } from '@/platform/time/countdown';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { ActionLoader } from '@/serverPages/cards/ActionLoader';
import type { CustomFieldProps } from '../FieldMapper';
import { OTPInput } from '../texts/OTPInput';

const otpCapture = nativeModule('OTPCaptureModule');

/** Takes a code that comes by SMS. The phone reads the code from the SMS, or the user types it. */
export function OtpField({ data, onChange, errors }: CustomFieldProps<OtpFieldData>) {
  const length = data.length || 4;
  const { isFetching, digits, emptyBoxes } = useCapturedCode(length);
  const [code, setCode] = useState('');

  // The field starts with empty boxes, but the form may still hold the code of an earlier one.
  const begin = useEffectEvent(() => onChange(undefined, false));
  useEffect(() => begin(), []);

  return (
    <>
      <OTPInput
        length={length}
        viewType={data.viewType}
        isOTPAutoFetching={isFetching}
        isOTPVerified={code !== '' && code === digits?.join('')}
        errors={errors}
        initialValue={digits?.length === length ? digits : undefined}
        onChange={(next) => {
          setCode(next);
          onChange(next ? { otp: next } : undefined);
        }}
      />
      <ResendControl resendText={data.resendText} onResend={emptyBoxes} />
    </>
  );
}

interface Capture {
  isFetching: boolean;
  /** What the boxes have to hold. The user may change it. */
  digits?: string[];
}

const waiting: Capture = { isFetching: true };

/** Waits for an SMS with a code of this length, and returns the code's digits when it has come. */
function useCapturedCode(length: number): Capture & { emptyBoxes: () => void } {
  const [capture, setCapture] = useState(waiting);

  useEffect(() => {
    // The phone can't be told to stop waiting, so an answer for the previous length is ignored.
    let isOutdated = false;
    function end(next: Capture) {
      if (!isOutdated) {
        setCapture(next);
      }
    }
    function fail() {
      report('OTP_AUTO_CAPTURE_FAILURE', { msg: 'otp capture failed' });
      end({ isFetching: false });
    }
    function succeed(captured: string) {
      const digits = Array.from({ length }, (_, position) => captured[position] ?? '');
      end({ isFetching: false, digits });
    }
    // The call also fails on a phone without this module.
    otpCapture.startOtpCapture(`([0-9]{${length}})`, fail, succeed).catch(fail);
    return () => {
      isOutdated = true;
      setCapture(waiting);
    };
  }, [length]);

  useEffect(() => {
    if (!isIOS) {
      otpCapture.getAppHash().then(
        (hashes) => report('APPLICATION_HASH', { appHash: hashes.join(',') }),
        () => undefined,
      );
    }
  }, []);

  const emptyBoxes = () =>
    setCapture((held) => ({ ...held, digits: Array.from({ length }, () => '') }));
  return { ...capture, emptyBoxes };
}

/** Logs an event. `params` must never contain the code itself. */
function report(eventName: keyof typeof EVENT_TYPE, params: Attributes): void {
  reportEvent('OTP_EVENT', eventName, ['Vurorov', 'Relic'], params);
}

interface ResendProps extends Pick<OtpFieldData, 'resendText'> {
  onResend: () => void;
}

/** A button that asks for another SMS. It is disabled until the countdown has ended. */
function ResendControl({ resendText, onResend }: ResendProps) {
  const { handler, actionState } = useActionHandler();
  const { secondsLeft, restart } = useCountdown();
  const isWaiting = secondsLeft >= 0;
  if (!resendText?.value) {
    return null;
  }
  return (
    <View style={styles.resend}>
      {actionState.isLoading ? (
        <ActionLoader />
      ) : (
        <Pressable
          role="button"
          disabled={isWaiting || resendText.value.title === 'Retry Later'}
          onPress={() => {
            if (restart() && resendText.action) {
              onResend();
              void handler(resendText.action);
            }
          }}
        >
          <TextView
            variant={TypographyVariant.Subtitle1}
            weight={FontWeight.Bold}
            style={[styles.label, isWaiting && styles.waiting]}
          >
            {isWaiting ? `Resend in ${minutesAndSeconds(secondsLeft)}` : 'Resend OTP'}
          </TextView>
        </Pressable>
      )}
    </View>
  );
}

const RESEND_AFTER = 15_000;

/**
 * Counts down the seconds until the user may ask for another code. `secondsLeft` is 0 during the
 * last second and negative after it. The seconds are read from the clock, because timers stand
 * still while the app is in the background.
 */
function useCountdown() {
  const [clock, setClock] = useState(() => ({ start: now(), time: now() }));
  // A second quick tap comes before the new countdown is drawn, so the state would still be old.
  const start = useRef(clock.start);
  const secondsLeft = leftAt(clock.time, clock.start);

  useEffect(() => {
    if (secondsLeft < 0) {
      return undefined;
    }
    const untilNextSecond = 1000 - ((now() - clock.start) % 1000);
    const timer = setTimeout(() => setClock((last) => ({ ...last, time: now() })), untilNextSecond);
    return () => clearTimeout(timer);
  }, [clock, secondsLeft]);

  return {
    secondsLeft,
    /** Starts the countdown again unless it is still running. Returns whether it has started. */
    restart: (): boolean => {
      const time = now();
      const isOver = leftAt(time, start.current) < 0;
      if (isOver) {
        start.current = time;
        setClock({ start: time, time });
      }
      return isOver;
    },
  };
}

/** The seconds left at `time`. If the clock was set back, the countdown ends at once. */
function leftAt(time: number, start: number): number {
  return time < start ? -1 : formatMsToS(start + RESEND_AFTER - time);
}

function minutesAndSeconds(seconds: number): string {
  return [Math.floor(seconds / 60), seconds % 60]
    .map((part) => String(part).padStart(2, '0'))
    .join(':');
}

const styles = StyleSheet.create({
  // This is the height of the loader, so that the views below don't move.
  resend: {
    alignItems: 'flex-start',
    marginTop: 8,
    minHeight: tesselDimension.normalizeHorizontal(25),
  },
  label: { color: tesselPalette.color_gray_800, fontSize: 18, lineHeight: 24 },
  waiting: { color: tesselPalette.color_gray_400 },
});

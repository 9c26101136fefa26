/*
 * Takes a PIN through an invisible text field and shows it as a row of dots, with the buttons to
 * continue or to report a forgotten PIN. The state lives in usePinEntry: change filters what is
 * typed, and submit hands a full PIN to the submission of the current page. A refusal comes back
 * as an error and a number of attempts left, and these two decide whether the field and the button
 * can be used. The dots get no digits, just how many there are.
 */
import { useRef, useState, type ComponentRef } from 'react';
import { Keyboard, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselTextView } from '@/designsystem/text/TextView';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { ButtonValue } from '@/network/wire/value';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import type { MPINPageTypes } from '@/session/appPin';
import type { MPINPageData } from './appPinPages';
import { MPINValidationErrors, submissions, type PinVisit } from './submissions';

const forgotPin: Action = {
  type: 'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP',
  loginType: 'LOGIN_NOT_REQUIRED',
  params: { authFactorRequestId: null },
  tracking: {},
};

export const MPINPageEnabledButtonValue: ButtonValue = {
  type: 'MPINEnabledButtonValue',
  title: 'Continue',
  buttonViewType: 'SOLID',
};

/**
 * Has its label under disabledTitle instead of title. The word is the same, so the button does not
 * change its text when the PIN is complete.
 */
export const MPINPageDisabledButtonValue: ButtonValue = {
  type: 'MPINDisabledButtonValue',
  disabledTitle: 'Continue',
  buttonViewType: 'SOLID',
};

export const ForgotMPINButtonValue: ButtonValue = {
  type: 'MPINDisabledButtonValue',
  title: 'Forgot App PIN',
};

/**
 * The two members taken from PinVisit are not used here but passed on to the submission.
 */
interface Props extends Pick<PinVisit, 'retAction' | 'navigationMode'> {
  mpinPageData: MPINPageData;
  mpinPageType: MPINPageTypes;
}

/** The field for the digits of a PIN, with the buttons below it. */
export function MPINInput({ mpinPageData, mpinPageType, retAction, navigationMode }: Props) {
  const { mpinInputProps } = mpinPageData;
  // One handler serves both the submissions, which get it through the visit, and the action for a
  // forgotten PIN.
  const { handler, actionState } = useActionHandler();
  const isOnline = useInternetConnectionStatus();
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const visit = { isOnline, retAction, navigationMode, handler };
  const { pin, error, isReady, isOutOfAttempts, change, submit } = usePinEntry(
    mpinPageType,
    mpinInputProps,
    visit,
  );

  // Pressing the dots has to do this because the real field is one unit wide and transparent, so
  // the user cannot tap it.
  function openKeyboard() {
    // On Android a closed keyboard leaves the field focused, and focusing it again does nothing.
    if (!Keyboard.isVisible()) {
      field.current?.blur();
    }
    field.current?.focus();
  }

  return (
    <>
      <View style={styles.entry}>
        <Pressable aria-label="App PIN" disabled={isOutOfAttempts} onPress={openKeyboard}>
          <PinDots length={mpinInputProps.maxLength} entered={pin.length} hasError={error !== ''} />
        </Pressable>
        <TextInput
          ref={field}
          aria-label="App PIN digits"
          style={styles.field}
          value={pin}
          onChangeText={change}
          onSubmitEditing={submit}
          submitBehavior="submit"
          editable={!isOutOfAttempts}
          autoFocus
          secureTextEntry
          caretHidden
          contextMenuHidden
          keyboardType="number-pad"
          inputMode="numeric"
          returnKeyType="done"
          maxLength={mpinInputProps.maxLength}
          autoComplete="off"
          autoCorrect={false}
          autoCapitalize="none"
          allowFontScaling={false}
        />
        {error !== '' && (
          <TesselTextView
            aria-live="polite"
            variant={TypographyVariant.Body2}
            weight={FontWeight.Regular}
            style={styles.error}
          >
            {error}
          </TesselTextView>
        )}
      </View>
      <View style={styles.buttons}>
        <TesselButton
          value={isReady ? MPINPageEnabledButtonValue : MPINPageDisabledButtonValue}
          isDisabled={!isReady || isOutOfAttempts}
          onClick={submit}
        />
        {mpinPageType === 'EnterMPINPage' && (
          <TesselButton
            value={ForgotMPINButtonValue}
            isLoading={actionState.isLoading}
            onClick={() => void handler(forgotPin)}
          />
        )}
      </View>
    </>
  );
}

/** Holds the digits that the user types on a PIN page, and submits them. */
function usePinEntry(
  page: MPINPageTypes,
  { maxLength, maxRetries }: MPINPageData['mpinInputProps'],
  visit: Omit<PinVisit, 'attemptsLeft'>,
) {
  // Kept as text, since a number would lose leading zeros: "0123" has to stay four digits.
  const [pin, setPin] = useState('');
  const [error, setError] = useState('');
  // Starts at the page's maximum and afterwards follows the number in each refusal. It is not
  // counted down here.
  const [attemptsLeft, setAttemptsLeft] = useState(maxRetries);
  const [isSubmitting, setSubmitting] = useState(false);
  const isOutOfAttempts = attemptsLeft === 0;
  // An error blocks submitting until the user edits the PIN, so the same refused digits are not
  // sent again by a second press.
  const isReady = pin.length === maxLength && !error;

  function change(text: string) {
    // Text that fails a check is dropped as a whole: after "12", the input "12a" leaves "12". An
    // empty text passes, so all digits can be deleted. Nothing is taken during a submission, so
    // the dots keep showing the PIN that was sent.
    if (!isOutOfAttempts && !isSubmitting && text.length <= maxLength && /^[0-9]*$/.test(text)) {
      setPin(text);
      // An accepted edit removes the old error, which also makes a full PIN ready again.
      setError('');
    }
  }

  async function submit() {
    // The keyboard's done key calls this too, even while the button is disabled, so the conditions
    // are checked here as well.
    if (!isReady || isSubmitting || isOutOfAttempts) {
      return;
    }
    setSubmitting(true);
    try {
      // The page type picks the submission. Without a refusal the PIN and the attempts stay as
      // they are.
      const refusal = await submissions[page](pin, { ...visit, attemptsLeft });
      if (refusal) {
        setAttemptsLeft(refusal.attemptsLeft);
        // A refusal without a message still updates the attempts. The empty text then means that
        // no error is shown.
        setError(refusal.error ?? '');
      }
    } catch {
      // Whatever the submission throws is shown as a missing answer, and it costs no attempt here.
      setError(MPINValidationErrors.NO_ANSWER);
    } finally {
      // Runs after a failure too, or the field would ignore typing from then on.
      setSubmitting(false);
    }
  }

  // The wrapper drops the promise, because the button and the field expect a handler that returns
  // nothing.
  return { pin, error, isReady, isOutOfAttempts, change, submit: () => void submit() };
}

interface PinDotsProps {
  length: number;
  /**
   * From 0 to length. With 2 of 4 entered, dots 0 and 1 are filled, dot 2 has the coloured border
   * of the next digit, and dot 3 is plain. At 4 of 4 no dot is next.
   */
  entered: number;
  hasError: boolean;
}

/** Shows a dot for each digit of the PIN. Its colour tells which digits have been typed. */
function PinDots({ length, entered, hasError }: PinDotsProps) {
  // All dots turn to the error colour together. That style comes last in the list, so it overrides
  // the colours of typed digits.
  const isRefused = hasError && entered === length;
  return (
    <View style={styles.dots}>
      {Array.from({ length }, (_, position) => (
        <View
          key={position}
          style={[
            styles.dot,
            position < entered && styles.typed,
            position === entered && styles.next,
            isRefused && styles.refused,
          ]}
        />
      ))}
    </View>
  );
}

/**
 * A dot is a circle because its radius of 8 is half its size of 16. The typed and refused styles
 * set the border as well as the fill, or the grey ring would remain.
 */
const styles = StyleSheet.create({
  entry: { flexGrow: 1, paddingTop: 16, paddingBottom: 24 },
  // The field is invisible. It takes the keystrokes, and the dots show how many there were.
  field: { position: 'absolute', top: 16, left: 0, width: 1, height: 1, opacity: 0 },
  error: { color: tesselColors.error[500] },
  buttons: { gap: 20 },
  dots: { flexDirection: 'row', gap: 24, paddingVertical: 16 },
  dot: {
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: tesselPalette.color_gray_300,
  },
  typed: {
    backgroundColor: tesselPalette.color_secondary_500,
    borderColor: tesselPalette.color_secondary_500,
  },
  next: { borderColor: tesselPalette.color_secondary_500 },
  refused: {
    backgroundColor: tesselColors.error[500],
    borderColor: tesselColors.error[500],
  },
});

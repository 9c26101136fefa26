import { useEffect, useEffectEvent, useId, useRef, useState, type ComponentRef } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { isIOS } from '@/platform/system/platform';

interface Props {
  /** The number of boxes. */
  length: number;
  /** Called with the code when it is complete, and with an empty text when it no longer is. */
  onChange: (code: string) => void;
  /** "OUTLINED" draws frames. With any other value, the boxes are underlined. */
  viewType?: string;
  /** Whether the phone is waiting for the SMS with the code. */
  isOTPAutoFetching: boolean;
  /** Whether the boxes hold the code of that SMS. */
  isOTPVerified: boolean;
  errors?: readonly string[];
  /** A new value replaces the content of the boxes. */
  initialValue?: Entries;
}

/** The content of each box: one character, or an empty text. */
type Entries = readonly string[];

/** A row of boxes for a one-time code. */
export function OTPInput(props: Props) {
  const { length, viewType, isOTPAutoFetching, isOTPVerified, errors } = props;
  const { boxes, setBoxes } = useBoxes(props);
  const { entries, focus = -1 } = boxes;
  const inputs = useRef<(ComponentRef<typeof TextInput> | null)[]>([]);
  useEffect(() => inputs.current[focus]?.focus(), [boxes, focus]);
  const messageId = useId();
  const refusals = isComplete(entries) ? errors : undefined;
  const look = viewType === 'OUTLINED' ? styles.outlined : underline(refusals, isOTPVerified);

  return (
    <View>
      <View style={styles.row}>
        {entries.map((entry, position) => (
          <TextInput
            key={position}
            ref={(input) => {
              inputs.current[position] = input;
            }}
            aria-label={`Digit ${position + 1} of ${entries.length}`}
            {...(refusals && { 'aria-invalid': true, 'aria-describedby': messageId })}
            {...autofill}
            style={[styles.box, look]}
            value={entry}
            autoFocus={position === entries.indexOf('')}
            keyboardType="number-pad"
            selectionColor={tesselColors.primary}
            allowFontScaling={false}
            onKeyPress={(event) => {
              const { key } = event.nativeEvent;
              if (key === 'Backspace' || isDigit(key)) {
                // Otherwise a browser would also type the key into the box that has the focus next.
                event.preventDefault();
                setBoxes(({ entries: held }) => pressKey(held, key));
              }
            }}
            onChangeText={(text) => {
              // Keys are handled above, so this code was pasted or filled in by the system.
              if (position === 0 && text.length > 1 && text.length === length) {
                setBoxes({ entries: text.split('') });
              }
            }}
          />
        ))}
      </View>
      <View id={messageId} aria-live="polite" style={styles.messages}>
        {errors ? (
          refusals?.map((text, index) => (
            <TextView
              key={index}
              variant={TypographyVariant.Body2}
              style={[styles.message, styles.refusal]}
            >
              {text}
            </TextView>
          ))
        ) : (
          <TextView
            variant={TypographyVariant.Body2}
            style={[styles.message, isOTPAutoFetching ? styles.fetching : styles.verified]}
          >
            {isOTPAutoFetching ? feedback.autoFetching : isOTPVerified && feedback.otpVerified}
          </TextView>
        )}
      </View>
    </View>
  );
}

const autofill = isIOS
  ? ({ textContentType: 'oneTimeCode', autoComplete: 'sms-otp' } as const)
  : ({ autoComplete: 'off' } as const);

const feedback = {
  autoFetching: isIOS ? 'Fetching OTP,  please wait...' : 'Auto-fetching OTP, Please wait',
  otpVerified: 'Verified!',
};

/**
 * The state of the boxes. `onChange` gets each complete code, and an empty text when the code is no
 * longer complete.
 */
function useBoxes({ length, initialValue, errors, onChange }: Props) {
  const [begun, setBegun] = useState({ length, initialValue });
  const [boxes, setBoxes] = useState<Boxes>(() => initialBoxes(length, initialValue));
  if (begun.length !== length || begun.initialValue !== initialValue) {
    setBegun({ length, initialValue });
    setBoxes({ ...initialBoxes(length, initialValue), focus: initialValue?.indexOf('') });
  }

  const reportedCode = useRef('');
  const tell = useEffectEvent(({ entries }: Boxes) => {
    const code = isComplete(entries) ? entries.join('') : '';
    // A refused code isn't reported again, because the form would take it for a new one.
    if (code !== reportedCode.current || (code && !errors)) {
      reportedCode.current = code;
      onChange(code);
    }
  });
  useEffect(() => tell(boxes), [boxes]);

  return { boxes, setBoxes };
}

interface Boxes {
  entries: Entries;
  /** The box that the last key has moved the focus to. Its index may be one past the last box. */
  focus?: number;
}

const initialBoxes = (length: number, entries?: Entries): Boxes => ({
  entries: entries ?? Array.from({ length }, () => ''),
});

const isComplete = (entries: Entries) => entries.length > 0 && !entries.includes('');

/**
 * Handles a digit or "Backspace", no matter which box has the focus. A digit goes into the first
 * empty box. If no box is empty, it changes nothing, but a code that wasn't refused is reported
 * again.
 */
export function pressKey(entries: Entries, key: string): Required<Boxes> {
  const isFull = isComplete(entries);
  const current = isFull ? entries.length - 1 : entries.indexOf('');
  const withEntry = (position: number, character: string) =>
    entries.map((entry, index) => (index === position ? character : entry));

  if (key === 'Backspace') {
    const emptied = isFull ? current : current - 1;
    return { entries: withEntry(emptied, ''), focus: Math.max(current - 1, 0) };
  }
  return { entries: isFull ? entries : withEntry(current, key), focus: current + 1 };
}

const isDigit = (key: string) => /^[0-9]$/.test(key);

function underline(refusals: Props['errors'], isVerified: boolean) {
  const { error, success, gray } = tesselColors;
  const borderColor = refusals ? error[600] : isVerified ? success[600] : gray[200];
  return [styles.underlined, { borderColor }];
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 4 },
  box: {
    flexShrink: 1,
    // Without `minWidth`, browsers would keep each box wide enough for many letters.
    minWidth: 0,
    width: normalizeHorizontal(48),
    padding: 0,
    textAlign: 'center',
    color: tesselColors.black,
    fontFamily: 'AnekLatin-SemiBold',
    fontWeight: '600',
    fontSize: normalizeHorizontal(38),
    lineHeight: normalizeHorizontal(48),
    // The caret shows the focus. Browsers draw their own outline unless both the style and the
    // width are set.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  outlined: { borderWidth: 2, borderColor: tesselColors.black },
  underlined: { borderBottomWidth: 2 },
  // The line stays free while there is no message, so that the views below don't move.
  messages: { minHeight: normalizeVertical(10) + 18 },
  message: { marginTop: normalizeVertical(10), fontSize: 14, lineHeight: 18 },
  refusal: { color: tesselColors.error[600] },
  fetching: { color: tesselColors.gray[500] },
  verified: { color: tesselColors.success[600] },
});

/*
 * Runs the entry of one or more PINs, from the first key press to the call of `page.submit`. The
 * whole entry is one state value, which the functions of `pinEntry` replace on each key press,
 * typed text or change of focus. The focus follows the active field of that state, and a tap on a
 * field changes the state in turn. `Digits` draws the boxes over which the inputs lie, `Keypad`
 * sends the presses, and `PageLayer` puts it all above the app. Leaving goes through `page.leave`.
 */
import {
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
} from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '@/designsystem/icons/Icon';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { OtpSender, PinPage } from '@/native/simulated/npci/pinPage';
import { Digits } from './Digits';
import { Keypad } from './Keypad';
import { PageLayer } from './PageLayer';
import { emptyEntry, enteredPins, isComplete, moveTo, pressKey, typeInto } from './pinEntry';

/**
 * How long the first field waits for the focus. If a field has the focus when a window appears,
 * Android opens its keyboard, even if the field doesn't want one.
 */
const FOCUS_DELAY_MS = 500;

/**
 * The page of the NPCI library on which the user enters a UPI PIN. It has its own keypad, so that
 * no other keyboard gets the PIN.
 */
export function PinPageView({ page }: { page: PinPage }) {
  // `leave` serves both the Cancel button and the layer's own ways out, such as the back key.
  const { title, fields, leave } = page;
  const { top, bottom } = useSafeAreaInsets();
  // The fields are read only when the component mounts. Another page therefore needs a new mount,
  // which `PhonePages` forces by using the page's id as the key; otherwise the digits of the last
  // page would remain.
  const [entry, setEntry] = useState(() => emptyEntry(fields));
  const { texts, active, isMismatch } = entry;
  const isReady = isComplete(fields, entry);
  // The inputs, the texts and `tops` share the index of `fields`, so `active` selects the matching
  // item in each of them.
  const inputs = useRef<(ComponentRef<typeof TextInput> | null)[]>([]);
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null);
  // The vertical position of each field within the scrolled content, noted at layout. These are
  // refs because a change needs no new render.
  const tops = useRef<number[]>([]);

  // An effect event sees the latest render. If the user has moved to the second field before the
  // timer ends, that field gets the focus and not the first.
  const focus = useEffectEvent(() => inputs.current[active]?.focus());
  useEffect(() => {
    // The timer is cleared on unmount, so that a page closed within the delay doesn't ask for the
    // focus afterwards.
    const timer = setTimeout(focus, FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  // False until the first field has a digit or the PINs were found to differ. This keeps the
  // effect below from focusing at mount, which would defeat the delay on Android.
  const hasBegun = isMismatch || texts[0] !== '';
  // The focus must move before the next key press, which may follow at once.
  useLayoutEffect(() => {
    // The effect runs before the screen is painted, and again whenever `active` changes, such as
    // when the entry moves on to the next field.
    if (hasBegun) {
      // The focus triggers `onFocus`, which calls `moveTo` with this same index, so the state and
      // the focus agree whichever of them changed first.
      focus();
      // A small phone doesn't have enough room for all fields.
      scroll.current?.scrollTo({ y: tops.current[active] });
    }
  }, [active, hasBegun]);

  // Called by the Submit key and by Enter on a hardware keyboard. Only the key is disabled while
  // digits are missing, so the check is needed here for Enter.
  const submit = () => {
    if (isReady) {
      page.submit(enteredPins(fields, entry));
    }
  };

  // Digits come in two ways: from the keypad through `pressKey`, and from a hardware keyboard
  // through `typeInto`. Both pass a function to `setEntry`, so that two quick presses build on
  // each other even if no render came between them. `inputMode="none"` keeps the system's keyboard
  // closed while the field has the focus. The keypad stands outside the `ScrollView` and stays in
  // place when the fields scroll.
  return (
    <PageLayer label="UPI PIN page" onLeave={leave}>
      <View style={[styles.page, { paddingTop: top }]}>
        <View style={[styles.column, styles.header]}>
          <View style={styles.badge}>
            <Icon name="ShieldTickDark" fill={tesselPalette.white} width={22} />
          </View>
          <View style={styles.titles}>
            <Text allowFontScaling={false} role="heading" style={styles.title}>
              {title}
            </Text>
            <Text allowFontScaling={false} style={styles.small}>
              Secure page of NPCI
            </Text>
          </View>
          <Pressable
            role="button"
            hitSlop={8}
            style={({ pressed }) => [styles.cancel, pressed && styles.pressed]}
            onPress={leave}
          >
            <Text allowFontScaling={false} style={styles.link}>
              Cancel
            </Text>
          </Pressable>
        </View>
        <ScrollView
          ref={scroll}
          style={styles.column}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="always"
          alwaysBounceVertical={false}
        >
          <Request page={page} />
          <View style={styles.space} />
          {fields.map((field, index) => (
            <View
              key={field.label}
              onLayout={({ nativeEvent }) => (tops.current[index] = nativeEvent.layout.y)}
            >
              <Digits
                field={field}
                entered={texts[index]?.length}
                isActive={index === active}
                isRefused={isMismatch && index === active}
              >
                <TextInput
                  ref={(input) => {
                    // React passes null when the input is removed, which is why `focus` uses
                    // optional chaining.
                    inputs.current[index] = input;
                  }}
                  aria-label={field.label}
                  style={styles.input}
                  value={texts[index]}
                  maxLength={field.length}
                  onChangeText={(text) =>
                    setEntry((before) => typeInto(fields, before, index, text))
                  }
                  onFocus={() => setEntry((before) => moveTo(before, index))}
                  onSubmitEditing={submit}
                  submitBehavior="submit"
                  autoFocus={index === 0 && Platform.OS !== 'android'}
                  inputMode="none"
                  secureTextEntry
                  caretHidden
                  contextMenuHidden
                  autoComplete="off"
                  autoCorrect={false}
                  autoCapitalize="none"
                  allowFontScaling={false}
                />
              </Digits>
            </View>
          ))}
          <View style={styles.space} />
          <Otp page={page} />
        </ScrollView>
        <View {...keepFocus} style={[styles.keypad, { paddingBottom: Math.max(bottom, 8) }]}>
          <Keypad
            isReady={isReady}
            onPress={(digit) => setEntry((before) => pressKey(fields, before, digit))}
            onSubmit={submit}
          />
        </View>
      </View>
    </PageLayer>
  );
}

/** Says what the PIN is for, such as a payment to somebody, and which account it belongs to. */
function Request({ page }: { page: PinPage }) {
  // All parts are optional, but the payee, the address and the amount appear only together with a
  // reason. With a payee, the reason is a faint line above the name; without one, it takes the
  // style of the name itself. The line above the account is drawn only if there is a reason to
  // separate it from.
  const { reason, payee, payeeAddress, amount, account } = page;
  return (
    <View style={styles.request}>
      {reason && (
        <View style={[styles.row, styles.payment]}>
          <View style={styles.payee}>
            <Text allowFontScaling={false} style={payee ? styles.faint : styles.name}>
              {reason}
            </Text>
            {payee && (
              <Text allowFontScaling={false} numberOfLines={2} style={styles.name}>
                {payee}
              </Text>
            )}
            {payeeAddress && (
              <Text allowFontScaling={false} numberOfLines={1} style={styles.faint}>
                {payeeAddress}
              </Text>
            )}
          </View>
          {amount && (
            <Text allowFontScaling={false} style={styles.amount}>
              {amount}
            </Text>
          )}
        </View>
      )}
      {account && (
        <View style={[styles.row, styles.account, reason !== undefined && styles.below]}>
          <Icon name="BankDark" fill={tesselPalette.color_secondary_200} width={20} />
          <Text allowFontScaling={false} numberOfLines={2} style={styles.accountName}>
            {account}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The `Record` type makes the compiler demand a name for each sender that `OtpSender` allows.
 */
const otpNames: Record<OtpSender, string> = { '2': "the bank's OTP", '4': 'the Aadhaar OTP' };

/**
 * Offers one button for each sender: for '2' and '4' these are "Send the bank's OTP again" and
 * "Send the Aadhaar OTP again".
 */
function Otp({ page: { otpSenders, resendOtp } }: { page: PinPage }) {
  // One flag covers all senders and is not reset while the page is open.
  const [wasAsked, setAsked] = useState(false);
  // A page without an OTP gets neither the hint nor a button. The hook stands above this return
  // because hooks must run in the same order on every render.
  if (otpSenders.length === 0) {
    return null;
  }
  return (
    <View style={styles.otp}>
      <Text allowFontScaling={false} aria-live="polite" style={styles.small}>
        {wasAsked ? 'You have asked for another OTP' : 'Your OTP is read from the SMS by itself'}
      </Text>
      {otpSenders.map((sender) => (
        <Pressable
          key={sender}
          role="button"
          hitSlop={4}
          style={({ pressed }) => [styles.resend, pressed && styles.pressed]}
          onPress={() => {
            // The text changes at once and doesn't wait for a result of the request.
            setAsked(true);
            resendOtp?.(sender);
          }}
        >
          <Text allowFontScaling={false} style={styles.link}>
            {`Send ${otpNames[sender]} again`}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const navy = tesselPalette.color_secondary_900;
/**
 * Shared by `small` and `faint`, which differ only in colour.
 */
const small = { fontSize: 12, lineHeight: 16 };

/**
 * The two `space` views share the height that is left over, which centres the fields between the
 * request and the OTP part. This works because `content` grows to the height of the `ScrollView`.
 * On a small phone nothing is left over, so they shrink to nothing and the content scrolls.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.white },
  column: { width: '100%', maxWidth: 480, alignSelf: 'center' },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16, paddingRight: 8 },
  badge: {
    width: 36,
    height: 36,
    marginVertical: 12,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: navy,
  },
  titles: { flex: 1 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '600', color: tesselPalette.color_gray_800 },
  small: { ...small, color: tesselPalette.color_gray_500 },
  cancel: { padding: 8 },
  pressed: { opacity: 0.5 },
  link: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '600',
    color: tesselPalette.color_secondary_600,
  },
  content: { flexGrow: 1, paddingHorizontal: 16, paddingBottom: 16 },

  request: { borderRadius: 16, paddingHorizontal: 16, backgroundColor: navy },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  // A long amount goes below the payee.
  payment: { flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 4 },
  payee: { flexGrow: 1, flexShrink: 1, flexBasis: 160 },
  faint: { ...small, color: tesselPalette.color_secondary_200 },
  name: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: tesselPalette.white },
  amount: { fontSize: 24, lineHeight: 32, fontWeight: '600', color: tesselPalette.white },
  account: { gap: 8 },
  below: { borderTopWidth: 1, borderTopColor: 'rgba(255, 255, 255, 0.16)' },
  accountName: { flex: 1, fontSize: 14, lineHeight: 20, color: tesselPalette.white },

  space: { flexGrow: 1 },
  // The boxes show the digits, so only the text of the field is transparent. Phones ignore touches
  // on a view that is transparent as a whole, and don't read it out. The text is tiny, so that a
  // tap puts the cursor behind it.
  input: {
    ...StyleSheet.absoluteFill,
    padding: 0,
    fontSize: 1,
    color: 'transparent',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  otp: { alignItems: 'center' },
  resend: { paddingVertical: 8 },
  keypad: { paddingTop: 8, paddingHorizontal: 8, backgroundColor: tesselPalette.color_gray_100 },
});

import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { Animated, Keyboard, Platform, Pressable, StyleSheet, View } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { WeakConnectionWidget } from '@/designsystem/feedback/WeakConnectionWidget';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { RichCard } from '@/network/wire/card';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { AmountWidgetData } from '@/network/wire/widget';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { isSameData } from '@/platform/json';
import { windowHeight } from '@/platform/system/windowSize';
import { CURRENCY } from '@/platform/text/amounts';
import { RichCardView } from '@/serverPages/cards/RichCardView';
import type { Input } from '@/serverPages/forms/texts/BareInput';
import { AmountField, NoteField } from './AmountFields';
import { reportAmountPage, reportPaymentClick } from './paymentEvents';
import type { AmountEntry } from './useAmountEntry';

type Card = RenderableComponent<RichCard> | null | undefined;

interface Props {
  widgetData: AmountWidgetData;
  entry: AmountEntry;
  /** The account that pays. It is shown only once there is an amount. */
  card: Card;
  onCardPress: () => void;
  onPay: () => void;
  /** Whether the payment is being sent to the server. */
  isPaying?: boolean;
  focusAmountField?: boolean;
  isNewFlow?: boolean;
}

/** The form of both amount pages: the one that the app builds, and the one from the server. */
export function AmountForm({
  widgetData: { amountInput, noteInput, payButton },
  entry,
  card,
  onCardPress,
  onPay,
  isPaying = false,
  focusAmountField = false,
  isNewFlow = false,
}: Props) {
  const amountField = useRef<Input>(null);
  const [isNoteFocused, setNoteFocused] = useState(false);
  const { isWeakConnection, isNetworkSlow } = useNetworkState();
  useAmountFocus(amountField, { isNoteFocused, focusAmountField, isNewFlow });

  const [isDone, setDone] = useState(false);
  // "Pay" appears where "Done" was, and the second tap of a double tap must not pay.
  useEffect(() => {
    const timer = isDone ? setTimeout(() => setDone(false), 300) : undefined;
    return () => clearTimeout(timer);
  }, [isDone]);

  function finishNote() {
    if (!isDone) {
      reportPaymentClick('AddNoteClicked', isNewFlow);
      setDone(true);
      setNoteFocused(false);
      Keyboard.dismiss();
    }
  }

  const { buttonColor, buttonTextColor, shimmerProps } = payButton?.value ?? {};
  const isNoteOpen = isNoteFocused || isDone;
  // The button is replaced by a smaller placeholder, which has to be centred.
  const isPlaceholder = !isNoteOpen && shimmerProps?.visible === true;

  return (
    <View style={styles.form}>
      <AmountField ref={amountField} field={amountInput ?? {}} entry={entry} />
      {noteInput?.disabled && entry.note === '' ? null : (
        <NoteField field={noteInput ?? {}} entry={entry} onFocusChange={setNoteFocused} />
      )}
      <View style={[styles.foot, (isWeakConnection || isNetworkSlow) && styles.lowFoot]}>
        <PayFromRow card={entry.amount ? card : undefined} onPress={onCardPress} />
        <WeakConnectionWidget />
        <View {...keepsFocus} style={[styles.button, isPlaceholder && styles.placeholderButton]}>
          {isNoteOpen ? (
            <TesselButton
              key="done"
              value={{ ...doneButton, buttonColor, buttonTextColor }}
              onClick={finishNote}
            />
          ) : (
            <TesselButton
              key="pay"
              value={payButton?.value && payButtonFor(payButton.value, entry.amount)}
              isLoading={isPaying}
              isDisabled={!entry.isPayable}
              onClick={onPay}
            />
          )}
        </View>
      </View>
    </View>
  );
}

/** The row with the account that pays. It fades in and out, and is one single button. */
function PayFromRow({ card, onPress }: { card: Card; onPress: () => void }) {
  const [shown, setShown] = useState(card);
  const [opacity] = useState(() => new Animated.Value(card ? 1 : 0));
  const isShown = Boolean(card);
  if (card && !isSameData(card, shown)) {
    setShown(card);
  }

  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: isShown ? 1 : 0,
      duration: 100,
      useNativeDriver: nativeDriver,
    });
    fade.start(({ finished }) => finished && !isShown && setShown(undefined));
    return () => fade.stop();
  }, [opacity, isShown]);

  const { value, action } = shown ?? {};
  if (!value) {
    return null;
  }
  const isOff = action?.type === 'DISABLED';
  function press() {
    TimeTracker.getInstance().addParams(TrackerEventNames.TRANSACTION, { preSelectedClick: true });
    if (!isOff) {
      onPress();
    }
  }
  return (
    <Animated.View style={{ opacity }}>
      <Pressable
        role="button"
        aria-label={`Pay from ${value.title?.value?.text ?? ''}`}
        aria-disabled={isOff}
        disabled={!isShown}
        onPress={press}
      >
        <View aria-hidden style={styles.cardContent}>
          <RichCardView {...value} />
        </View>
      </Pressable>
    </Animated.View>
  );
}

/** Adds the amount to the button's title, as in "Pay ₹1,500". */
function payButtonFor(value: ButtonValue, amount: string): ButtonValue {
  const shownAmount = amount.replace(/\.$/, '') || '0';
  return {
    ...value,
    title: `${value.title ?? 'Pay'} ${CURRENCY}${shownAmount}`,
    buttonTextWeight: 'semibold',
  };
}

const doneButton: ButtonValue = {
  type: 'ButtonValue',
  title: 'Done',
  buttonViewType: 'SOLID',
  buttonSize: 'LARGE',
  buttonTextWeight: 'bold',
};

interface Focus {
  isNoteFocused: boolean;
  focusAmountField: boolean;
  isNewFlow: boolean;
}

/** Focuses the amount, unless the user is typing a note or another page lies above. */
function useAmountFocus(
  field: RefObject<Input | null>,
  { isNoteFocused, focusAmountField, isNewFlow }: Focus,
): void {
  const isOnline = useInternetConnectionStatus();
  const navigation = use(NavigationContext);

  const reportLoad = useEffectEvent(() => reportAmountPage(isNewFlow));
  const focus = useEffectEvent(() => {
    if (isOnline && !isNoteFocused && navigation?.isFocused() !== false) {
      field.current?.focus();
    }
  });
  useEffect(() => {
    reportLoad();
    const timer = setTimeout(focus, 100);
    return () => clearTimeout(timer);
  }, [isOnline]);

  useEffect(() => {
    if (focusAmountField) {
      field.current?.focus();
    }
  }, [field, focusAmountField]);
}

/**
 * In browsers, a mouse click on "Done" would first take the focus from the note, and remove "Done".
 */
const keepsFocus: object =
  Platform.OS === 'web' ? { onMouseDown: (event: Event) => event.preventDefault() } : {};

const { normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  form: { flexGrow: 1, gap: normalizeVertical(16) },
  foot: {
    flexGrow: 1,
    justifyContent: 'flex-end',
    gap: normalizeVertical(12),
    // In a low window the page scrolls, so that this part isn't squeezed.
    minHeight: windowHeight < 720 ? normalizeVertical(152) : undefined,
    paddingBottom: normalizeVertical(5),
  },
  lowFoot: { paddingBottom: 0 },
  cardContent: { pointerEvents: 'none' },
  button: { minHeight: 48, justifyContent: 'center' },
  placeholderButton: { alignItems: 'center' },
});

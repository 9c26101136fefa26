import { NavigationContext } from '@react-navigation/native';
import {
  use,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentRef,
  type Ref,
  type RefObject,
} from 'react';
import {
  Animated,
  Keyboard,
  Pressable,
  StyleSheet,
  Text,
  View,
  type TextInput,
} from 'react-native';
import { RichCardView } from '@/cards/RichCardView';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { WeakConnectionWidget } from '@/designsystem/feedback/WeakConnectionWidget';
import { PlusInCircleIcon } from '@/designsystem/icons/Icon';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { WithErrorText } from '@/forms/ErrorText';
import { BareInput } from '@/forms/texts/BareInput';
import { InputTextField } from '@/forms/texts/InputTextField';
import type { RichCard } from '@/network/wire/card';
import type { TextBoxFieldValue } from '@/network/wire/form';
import type { ButtonValue, RenderableComponent } from '@/network/wire/value';
import type { AmountWidgetData } from '@/network/wire/widget';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { newId } from '@/platform/chance';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { windowHeight } from '@/platform/system/windowSize';
import { CURRENCY } from '@/platform/text/amounts';
import { amountSizes } from './amountSizes';
import type { AmountEntry } from './useAmountEntry';

type Input = ComponentRef<typeof TextInput>;
type Card = RenderableComponent<RichCard> | null | undefined;

interface Props {
  widgetData: AmountWidgetData;
  entry: AmountEntry;
  /** Who pays; shown beside an amount only. */
  card: Card;
  onCardPress: () => void;
  onPay: () => void;
  /** The payment is on its way to the server. */
  isPaying?: boolean;
  focusAmountField?: boolean;
  isNewFlow?: boolean;
}

/** What both flows of an amount page show and take. */
export function AmountForm({
  widgetData: { amountInput = {}, noteInput = {}, payButton },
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

  function finishNote() {
    reportClick('AddNoteClicked', isNewFlow);
    setNoteFocused(false);
    Keyboard.dismiss();
  }

  return (
    <View style={styles.form}>
      <AmountField ref={amountField} field={amountInput} entry={entry} />
      <NoteField field={noteInput} entry={entry} onFocusChange={setNoteFocused} />
      <View style={[styles.foot, (isWeakConnection || isNetworkSlow) && styles.lowFoot]}>
        <PayFromRow card={entry.amount ? card : undefined} onPress={onCardPress} />
        <WeakConnectionWidget />
        {isNoteFocused ? (
          <TesselButton key="done" value={doneButton} onClick={finishNote} />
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
  );
}

interface FieldProps {
  field: TextBoxFieldValue;
  entry: AmountEntry;
}

function AmountField({ ref, field, entry }: FieldProps & { ref: Ref<Input | null> }) {
  const { amount, amountErrors, typeAmount } = entry;
  const sizes = amountSizes(amount.length);
  const errors = shownErrors(amountErrors);
  return (
    <WithErrorText text={errors}>
      <View style={[styles.amountRow, errors ? styles.erroredRow : undefined]}>
        <Text
          aria-hidden
          allowFontScaling={false}
          style={[
            styles.symbol,
            { fontSize: sizes.symbol, lineHeight: sizes.symbol, marginBottom: sizes.symbolMargin },
          ]}
        >
          {CURRENCY}
        </Text>
        <BareInput
          ref={ref}
          aria-label="Amount in rupees"
          isErrored={errors !== ''}
          style={[styles.amount, { fontSize: sizes.amount }]}
          value={amount}
          onChangeText={typeAmount}
          editable={!field.disabled}
          placeholder={field.placeholder || '0'}
          placeholderTextColor={tesselPalette.color_gray_300}
          cursorColor={tesselPalette.color_secondary_500}
          keyboardType="numeric"
          autoComplete="off"
          autoCorrect={false}
          spellCheck={false}
          importantForAutofill="no"
        />
      </View>
    </WithErrorText>
  );
}

function NoteField({
  field,
  entry: { note, noteErrors, typeNote },
  onFocusChange,
}: FieldProps & { onFocusChange: (isFocused: boolean) => void }) {
  const errors = shownErrors(noteErrors);
  return (
    <WithErrorText text={errors}>
      <View>
        <InputTextField
          commonProps={{
            name: 'NOTE',
            label: '',
            placeholder: 'Add a note',
            value: note,
            multiline: true,
            readOnly: field.disabled,
            maxLength: field.maxCharacters,
            inputType: field.inputType,
            validationRegex: field.validationRegex,
          }}
          viewType="OUTLINED"
          hideFocusedBorder
          isErrored={noteErrors.length > 0}
          onChange={typeNote}
          onFocus={() => onFocusChange(true)}
          onBlur={() => onFocusChange(false)}
        />
        {note === '' ? (
          <View style={styles.plus}>
            <PlusInCircleIcon />
          </View>
        ) : null}
      </View>
    </WithErrorText>
  );
}

/** A rule without a message only keeps the payment back. */
const shownErrors = (errors: readonly string[]) => errors.filter(Boolean).join('\n');

/** Who pays. It fades in and out, and takes presses as a whole. */
function PayFromRow({ card, onPress }: { card: Card; onPress: () => void }) {
  const [shown, setShown] = useState(card);
  const [opacity] = useState(() => new Animated.Value(card ? 1 : 0));
  const isShown = Boolean(card?.value);
  if (isShown && card !== shown) {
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
        onPress={press}
      >
        <View aria-hidden style={styles.cardContent}>
          <RichCardView {...value} />
        </View>
      </Pressable>
    </Animated.View>
  );
}

/** "Pay ₹1,500" */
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

/** Has the user type the amount first, unless a note is being typed or something lies above. */
function useAmountFocus(
  field: RefObject<Input | null>,
  { isNoteFocused, focusAmountField, isNewFlow }: Focus,
): void {
  const isOnline = useInternetConnectionStatus();
  const navigation = use(NavigationContext);

  const reportLoad = useEffectEvent(() => {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.PAGE_LOAD,
        eventName: 'EnterAmountPageLoad',
        params: { ck: 'EnterAmount', iid: newImpression(), isOpeFlow: isNewFlow },
      },
      ['Relic'],
    );
  });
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

const newImpression = () => `${WIDGET_NAME.BODY_WIDGET}-${newId()}`;

/** A press on one of the two buttons. What is typed stays out of it. */
export function reportClick(ck: 'AddNoteClicked' | 'PayButtonClicked', isOpeFlow: boolean): void {
  const wn = WIDGET_NAME.BODY_WIDGET;
  const en = `${ck}_wd_it`;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: en,
      params: { en, iid: newImpression(), wn, pn: 'EnterAmount', ck, cv: null, isOpeFlow },
    },
    ['ALL'],
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const { fontFamily, fontWeight } = tesselTypoGraphy.heading2.semibold;
const amountText = { fontFamily, fontWeight, color: tesselPalette.color_gray_800 };

const styles = StyleSheet.create({
  form: { flexGrow: 1, gap: normalizeVertical(16) },
  amountRow: { flexDirection: 'row', alignItems: 'flex-end' },
  erroredRow: { borderBottomWidth: 2, borderBottomColor: tesselPalette.color_error_300 },
  symbol: amountText,
  amount: { ...amountText, flex: 1, minWidth: 0, padding: 0 },
  plus: {
    position: 'absolute',
    right: normalizeHorizontal(14),
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  foot: {
    flexGrow: 1,
    justifyContent: 'flex-end',
    gap: normalizeVertical(12),
    // In a low window the page scrolls rather than squeeze what stands here.
    minHeight: windowHeight < 720 ? normalizeVertical(152) : undefined,
    paddingBottom: normalizeVertical(5),
  },
  lowFoot: { paddingBottom: 0 },
  cardContent: { pointerEvents: 'none' },
});

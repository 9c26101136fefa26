/*
 * Shows three inputs whose texts and errors live in one state, which the functions of
 * `PincodeState` change. A typed pincode can put a question into that state; `useLookup` takes it,
 * and the answer comes back through `withAnswer`. After a change of the texts, the errors or the
 * field names, an effect reports the resulting address to the form, or `undefined` while it can't
 * be sent.
 */
import { useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { ToastType } from '@/designsystem/feedback/Snackbar';
import type { FormFieldValue, PincodeFieldData } from '@/network/wire/form';
import { dispatch } from '@/platform/storeRef';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { WithErrorText } from '../ErrorText';
import type { CustomFieldProps } from '../FieldMapper';
import { useRecordState } from '../useRecordState';
import { ControlledInput } from './ControlledInput';
import {
  addressIn,
  initialPincodeState,
  withAnswer,
  withErrors,
  withRecord,
  withText,
  type AddressPart,
} from './PincodeState';
import { useLookup } from './useLookup';

/** A pincode with its city and state, which the server fills in. */
export function PincodeField({ data, onChange, errors }: CustomFieldProps<PincodeFieldData>) {
  // When the server sends a new record, `withRecord` merges it into the state, so that what the
  // user typed isn't simply lost.
  const [state, setState] = useRecordState(data, initialPincodeState, withRecord);
  const { texts, errors: found } = state;
  const action = data.pincode?.action;
  // `asked` goes back with the answer because the pincode may have changed meanwhile; `withAnswer`
  // ignores an answer to an earlier question. The updater form makes it judge by the current
  // state, not by the one of this render.
  useLookup(action, state.question, (asked, answer) =>
    setState((current) => withAnswer(current, asked, answer)),
  );

  // As an effect event, it reads the latest `state` and `data` without making the effect run for
  // each new record.
  const report = useEffectEvent(() => onChange(addressIn(state, data), state.isTouched));
  // The address is keyed by the field names, so new names need a new report. Joined into a string
  // such as "pin,town,land", they compare by value, and a fresh record with the same names doesn't
  // trigger one.
  const names = [data.pincode?.value, data.city, data.state].map((field) => field?.name).join();
  useEffect(() => report(), [texts, found, names]);

  // Only the pincode shows its own message. An error of the whole address stands in the text
  // around the field and marks the state input as well.
  const inputOf = (part: AddressPart, field?: FormFieldValue) => (
    <ControlledInput
      field={field}
      text={texts[part]}
      errorText={part === 'pincode' ? found.pincode?.[0] : undefined}
      isErrored={found[part] !== undefined || (part === 'state' && errors !== undefined)}
      onError={(messages) => setState((current) => withErrors(current, part, messages))}
      onText={(text, interacted) =>
        setState((current) =>
          withText(current, part, text, { hasLookup: Boolean(action), interacted }),
        )
      }
    />
  );
  // The hint is meant for an address that is still to be looked up, so one filled part is enough
  // to turn it off for both rows.
  const isEmpty = !texts.city && !texts.state;
  return (
    <WithErrorText text={errors?.[0]}>
      <View style={styles.field}>
        {inputOf('pincode', data.pincode?.value)}
        <FilledRow isHinting={isEmpty && data.city?.disabled}>
          {inputOf('city', data.city)}
        </FilledRow>
        <FilledRow isHinting={isEmpty && data.state?.disabled}>
          {inputOf('state', data.state)}
        </FilledRow>
      </View>
    </WithErrorText>
  );
}

/** An input that the app fills in. While it is empty, a tap on it shows a hint that says so. */
function FilledRow({ isHinting = false, children }: PropsWithChildren<{ isHinting?: boolean }>) {
  // The same two wrappers stay around the input whether or not it hints, so React keeps the input
  // mounted when the lookup fills it.
  return (
    <Pressable
      // Keyboards and screen readers should find the input inside, not this area around it.
      accessible={false}
      tabIndex={-1}
      style={styles.filled}
      onPress={() => isHinting && dispatch(triggerSnack(hint))}
    >
      {/* On phones, even a disabled input would take the taps. */}
      <View style={isHinting && styles.untouchable}>{children}</View>
    </Pressable>
  );
}

const hint = {
  message: 'This will be auto-filled on entering Pin Code',
  snackbarType: ToastType.INFO,
  duration: 2000,
};

const styles = StyleSheet.create({
  field: { gap: 12 },
  filled: { opacity: 0.5 },
  untouchable: { pointerEvents: 'none' },
});

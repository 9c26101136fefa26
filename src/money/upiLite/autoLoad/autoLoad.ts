import { useEffect, useEffectEvent } from 'react';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type {
  AmountPill,
  AutoLoadAmountField,
  AutoLoadAmountPillField,
  AutoLoadFieldData,
} from '@/network/wire/form';
import type { ServerViewStyle } from '@/network/wire/style';
import type { ButtonValue } from '@/network/wire/value';
import { reportEvent } from '@/platform/analytics/EventManager';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { listOf } from '@/platform/json';
import {
  EditFormErrorMessageKey,
  type UPILiteConfig,
} from '@/platform/remoteConfig/defaults/upiLiteSettings';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import type { FieldViewProps } from '@/serverPages/forms/FieldMapper';
import { followStart } from '@/serverPages/forms/followStart';

/**
 * UPI Lite loads `load` rupees when its balance falls below `trigger`. Both are texts of digits, or
 * empty while no amount is chosen.
 */
interface AutoLoadAmounts {
  trigger: string;
  load: string;
}

export type AmountName = keyof AutoLoadAmounts;

/** Removes the commas from an amount, as the form holds it. */
export const plainAmount = (amount?: string | number) => String(amount ?? '').replaceAll(',', '');

/** The maximum sum of both amounts. The view is redrawn if this remote setting arrives late. */
export const useMaxLoadAmount = () => useSetting(() => fetchUPILiteConfig().maxLoadAmount);

type Fields = AutoLoadFieldData<AutoLoadAmountField | AutoLoadAmountPillField>;

export interface AutoLoadState extends AutoLoadAmounts {
  lastStep: LastStep;
  /** A new object after each press, so that pressing the same amount again reports it again. */
  press?: object;
}

/** Reads the amounts from an editor's records, which differ between buttons and pills. */
export interface AmountSource<Amount> {
  start: (field?: Amount) => string;
  /** The amounts that the user can choose. */
  offered: (field?: Amount) => readonly string[];
}

export const buttonAmounts: AmountSource<AutoLoadAmountField> = {
  start: (field) => plainAmount(field?.value),
  offered: (field) =>
    listOf(field?.suggestionOptions?.suggestions).flatMap(({ value }) =>
      value?.title && !value.disabled ? plainAmount(value.title.slice(1)) : [],
    ),
};

export const pillAmounts: AmountSource<AutoLoadAmountPillField> = {
  start: (field) => plainAmount(field?.selectedOption?.actionButton?.value?.actualTitle),
  // The record's `disabled` is ignored. The app disables the pills that make the sum too high.
  offered: (field) =>
    listOf(field?.options).flatMap(({ actionButton }) =>
      actionButton?.value?.title ? plainAmount(actionButton.value.actualTitle) : [],
    ),
};

export const initialAmounts = <Amount>(
  { start }: AmountSource<Amount>,
  data: AutoLoadFieldData<Amount>,
): AutoLoadState => ({
  trigger: start(data.autoloadThresholdAmount),
  load: start(data.autoloadAmount),
  lastStep: {},
});

/**
 * Adapts the amounts to a new record from the server. If they add up to more than `maxSum`, their
 * pills would be disabled, so both amounts return to their start values.
 */
export function withRecord<Amount>(
  source: AmountSource<Amount>,
  old: AutoLoadFieldData<Amount>,
  data: AutoLoadFieldData<Amount>,
  state: AutoLoadState,
  maxSum = Infinity,
): AutoLoadState {
  const before = initialAmounts(source, old);
  const start = initialAmounts(source, data);
  const follow = (name: AmountName, field?: Amount) => {
    const amount = followStart(state[name], before[name], start[name]);
    return source.offered(field).includes(amount) ? amount : start[name];
  };
  const trigger = follow('trigger', data.autoloadThresholdAmount);
  const load = follow('load', data.autoloadAmount);
  if (Number(trigger) + Number(load) > maxSum) {
    return start;
  }
  return trigger === state.trigger && load === state.load ? state : { trigger, load, lastStep: {} };
}

/**
 * Sets an amount that the user has pressed. Pressing the same amount again counts as well, because
 * the server may have refused it before.
 */
export const withChoice = (
  state: AutoLoadState,
  name: AmountName,
  amount: string,
): AutoLoadState => ({
  ...state,
  [name]: amount,
  lastStep: amount === state[name] ? state.lastStep : { changed: name },
  press: {},
});

/** Reports the amounts to the form. Amounts that aren't accepted are reported as no value. */
export function useAmountsReport(
  onChange: FieldViewProps['onChange'],
  { autoloadThresholdAmount, autoloadAmount }: Fields,
  { trigger, load, press }: AutoLoadState,
  isAccepted: boolean,
): void {
  const triggerName = autoloadThresholdAmount?.name ?? '';
  const loadName = autoloadAmount?.name ?? '';
  const report = useEffectEvent((value?: object) => onChange(value, press !== undefined));
  useEffect(() => {
    report(isAccepted ? { [triggerName]: trigger, [loadName]: load } : undefined);
  }, [isAccepted, triggerName, trigger, loadName, load, press]);
}

/** Logs a press. `control` names the pressed button and `amount` is the amount on it. */
export function reportAmountPress(control: string, amount?: string): void {
  const eventName = `${control}_wd_it`;
  reportEvent('ACTION_CLICKED', eventName, ['ALL'], {
    en: eventName,
    iid: `${WIDGET_NAME.BODY_WIDGET}-${newId()}`,
    wn: WIDGET_NAME.BODY_WIDGET,
    ck: control,
    ...(amount !== undefined && { cv: amount }),
  });
}

/** The keys of the error messages for each amount, and the placeholders in them for the limits. */
const texts = {
  trigger: {
    aboveMax: EditFormErrorMessageKey.TriggerAmountExceedsThresholdMaxError,
    max: '${THRESHOLD_MAX_AMT}',
    belowMin: EditFormErrorMessageKey.TriggerAmountBelowMinError,
    min: '${THRESHOLD_MIN_AMT}',
    sum: EditFormErrorMessageKey.TriggerAndCombinedAmountExceedsMaxError,
  },
  load: {
    aboveMax: EditFormErrorMessageKey.LoadAmountExceedsMaxError,
    max: '${LOAD_MAX_AMT}',
    belowMin: EditFormErrorMessageKey.LoadAmountBelowMinError,
    min: '${LOAD_MIN_AMT}',
    sum: EditFormErrorMessageKey.LoadAndCombinedAmountExceedsMaxError,
  },
} as const;

interface AmountsCheck {
  /** The error message of each amount. Empty if the amount is fine. */
  messages: AutoLoadAmounts;
  /** Whether both amounts are chosen and within all limits. */
  isAccepted: boolean;
}

/** The user's last step, which decides under which amount an error is shown. */
export interface LastStep {
  /** The amount that was changed last. `undefined` counts as `load`. */
  changed?: AmountName;
  /** Whether the focus has left the trigger amount since then. */
  hasLeftTrigger?: boolean;
}

/** Checks both amounts. If their sum is too high, the one that was changed last gets the error. */
export function checkAmounts(
  amounts: AutoLoadAmounts,
  fields: AutoLoadFieldData,
  { maxLoadAmount, editFormErrors }: Pick<UPILiteConfig, 'maxLoadAmount' | 'editFormErrors'>,
  { changed = 'load', hasLeftTrigger = false }: LastStep = {},
): AmountsCheck {
  const messageOf = (key: EditFormErrorMessageKey) => editFormErrors.get(key) ?? '';
  const limitMessage = (name: AmountName, field?: AutoLoadAmountField) => {
    const { aboveMax, belowMin, ...places } = texts[name];
    const amount = Number(amounts[name]);
    const max = Number(field?.maxAmount) || maxLoadAmount;
    const min = Number(field?.minAmount) || 0;
    // The load amount isn't too low as long as none is chosen.
    const isLow = amount < min && (name === 'trigger' || amounts.load !== '');
    return amount > max
      ? messageOf(aboveMax).replace(places.max, String(max))
      : isLow
        ? messageOf(belowMin).replace(places.min, String(min))
        : '';
  };
  const sumMessage = (name: AmountName, other: string) =>
    `${messageOf(texts[name].sum)} ${maxLoadAmount - Number(other)}`;

  const { trigger, load } = amounts;
  const own = {
    trigger: limitMessage('trigger', fields.autoloadThresholdAmount),
    load: limitMessage('load', fields.autoloadAmount),
  };
  if (Number(trigger) + Number(load) <= maxLoadAmount) {
    const isAccepted = Boolean(trigger && load && !own.trigger && !own.load);
    return { messages: own, isAccepted };
  }
  const messages =
    changed === 'load'
      ? { trigger: hasLeftTrigger ? own.trigger : '', load: sumMessage('load', trigger) }
      : own.trigger
        ? own
        : { trigger: sumMessage('trigger', load), load: '' };
  return { messages, isAccepted: false };
}

/** A pill, with its state as it follows from the amounts that are chosen. */
export interface DrawnPill {
  value: ButtonValue;
  amount: string;
  isDisabled: boolean;
  isChosen: boolean;
}

/**
 * The pills of a row. Those that would take the sum of both amounts above the limit are disabled.
 */
export function amountPills(
  options: AutoLoadAmountPillField['options'],
  chosen: string,
  other: string,
  maxLoadAmount: number,
): DrawnPill[] {
  return listOf(options).flatMap(({ actionButton }: AmountPill) => {
    const value = actionButton?.value;
    if (!value) {
      return [];
    }
    const amount = plainAmount(value.actualTitle);
    const isDisabled = Number(amount) + Number(other) > maxLoadAmount;
    const isChosen = amount !== '' && amount === chosen;
    return {
      amount,
      isDisabled,
      isChosen,
      value: {
        ...value,
        disabled: isDisabled,
        buttonTextColor: isChosen ? '#3E36CB' : value.buttonTextColor,
        style: {
          ...value.style,
          minWidth: 66,
          borderRadius: 8,
          ...pillColors(isDisabled, isChosen),
        },
      },
    };
  });
}

function pillColors(isDisabled: boolean, isChosen: boolean): ServerViewStyle | undefined {
  const { color_gray_200 } = tesselPalette;
  return isDisabled
    ? { backgroundColor: color_gray_200, borderColor: color_gray_200 }
    : isChosen
      ? { backgroundColor: '#EBEFFF', borderColor: '#EBEFFF', borderWidth: 1 }
      : undefined;
}

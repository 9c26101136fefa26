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
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { listOf } from '@/platform/json';
import {
  EditFormErrorMessageKey,
  type UPILiteConfig,
} from '@/platform/remoteConfig/defaults/upiLiteSettings';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import type { FieldViewProps } from '../FieldMapper';
import { followStart } from '../followStart';

/** UPI Lite loads `load` rupees when its balance falls below `trigger`. Digits, or empty. */
interface AutoLoadAmounts {
  trigger: string;
  load: string;
}

export type AmountName = keyof AutoLoadAmounts;

/** An amount as the form holds it: without commas. */
export const plainAmount = (amount?: string | number) => String(amount ?? '').replaceAll(',', '');

/** What both amounts may be together; drawn editors follow settings that come late. */
export const useMaxLoadAmount = () => useSetting(() => fetchUPILiteConfig().maxLoadAmount);

type Fields = AutoLoadFieldData<AutoLoadAmountField | AutoLoadAmountPillField>;

export interface AutoLoadState extends AutoLoadAmounts {
  lastStep: LastStep;
  /** The last press on an amount, a new record each time. */
  press?: object;
}

/** How an editor's records tell their amounts. */
export interface AmountSource<Amount> {
  start: (field?: Amount) => string;
  /** What can be chosen. */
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
  // The app itself decides which pills are disabled: those that would make the sum too high.
  offered: (field) =>
    listOf(field?.options).flatMap(({ actionButton }) =>
      actionButton?.value?.title ? plainAmount(actionButton.value.actualTitle) : [],
    ),
};

export const startOfAmounts = <Amount>(
  { start }: AmountSource<Amount>,
  data: AutoLoadFieldData<Amount>,
): AutoLoadState => ({
  trigger: start(data.autoloadThresholdAmount),
  load: start(data.autoloadAmount),
  lastStep: {},
});

/**
 * Fits the amounts to a new record of the server's. If they add up to more than `maxSum`, their pills
 * would be disabled, so both amounts return to their start values.
 */
export function withRecord<Amount>(
  source: AmountSource<Amount>,
  old: AutoLoadFieldData<Amount>,
  data: AutoLoadFieldData<Amount>,
  state: AutoLoadState,
  maxSum = Infinity,
): AutoLoadState {
  const before = startOfAmounts(source, old);
  const start = startOfAmounts(source, data);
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

/** The same amount counts as a choice too: the server may have refused it. */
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

/** Keeps the form's value in step with the amounts, as far as it may have them. */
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

/** `control` names what was pressed, `amount` is the one that it stands for. */
export function reportAmountPress(control: string, amount?: string): void {
  const eventName = `${control}_wd_it`;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName,
      params: {
        en: eventName,
        iid: `${WIDGET_NAME.BODY_WIDGET}-${newId()}`,
        wn: WIDGET_NAME.BODY_WIDGET,
        ck: control,
        ...(amount !== undefined && { cv: amount }),
      },
    },
    ['ALL'],
  );
}

/** The texts about an amount, and what they say of its limits. */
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
  /** What is wrong with each amount; empty while nothing is. */
  messages: AutoLoadAmounts;
  /** Both amounts are there and keep to every limit. */
  isAccepted: boolean;
}

/** What the user did last. */
export interface LastStep {
  /** Nothing yet counts as the load amount. */
  changed?: AmountName;
  /** The focus has left the trigger amount since. */
  hasLeftTrigger?: boolean;
}

/** Checks both amounts. A sum that is too high is told under the amount that was changed last. */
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
    // A load amount that is still missing is no low one.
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

/** A pill of one amount as it stands beside the other amount. */
export interface DrawnPill {
  value: ButtonValue;
  amount: string;
  isDisabled: boolean;
  isChosen: boolean;
}

/** The pills of a row. One that would take the sum above the most that fits can't be picked. */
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

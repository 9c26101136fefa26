import { amountToShow } from '@/money/payments/amount/useAmountEntry';
import type { Action } from '@/network/wire/action';
import type {
  AmountInputValue,
  AutoLoadSummaryData,
  UPILiteAddMoneyWidgetData,
} from '@/network/wire/upiLite';
import type { RichTextValue } from '@/network/wire/value';
import { textOf, textOrNone } from '@/platform/json';
import { amountTextToSend, getNumberFromCommaSeparatedAmount } from '@/platform/text/amounts';

/**
 * Returns the text of the amount field after the server has sent its record. An amount that doesn't
 * fit into the field leaves the text as it is.
 */
export function amountAfterUpdate(field: AmountInputValue, held = textOf(field.label)): string {
  const given = textOf(field.value);
  return given && (amountToShow(given, field) ?? held);
}

/** Converts an amount such as "1,500.5" into the format in which it is sent, "1500.50". */
export function getParsedAmount(text: string): string {
  const amount = getNumberFromCommaSeparatedAmount(text);
  return Number.isNaN(amount) ? '0' : amountTextToSend(amount);
}

interface Load extends Pick<UPILiteAddMoneyWidgetData, 'amountInput' | 'autoLoadSummary'> {
  /** The text in the amount field. */
  amount: string;
  isAutoLoadEnabled: boolean;
}

/** Adds what the user has entered to the action of the submit button. */
export function loadAction(
  action: Action,
  { amountInput, autoLoadSummary, amount, isAutoLoadEnabled }: Load,
): Action {
  const { requestContext, ...params } = action.params ?? {};
  const entered = {
    [amountInput?.name || 'amount']: getParsedAmount(amount),
    autoLoadEnabled: isAutoLoadEnabled,
  };
  return {
    ...action,
    params:
      action.type === 'NAVIGATION'
        ? { ...params, ...requestContext, requestContext: { ...requestContext, ...entered } }
        : {
            ...params,
            requestContext,
            ...requestContext,
            ...entered,
            ...autoLoadAmounts(autoLoadSummary),
          },
  };
}

/**
 * Adds the auto-load settings to the action of the card's own submit button. That button is only
 * visible while the switch is on.
 */
export const autoLoadAction = (action: Action, summary: AutoLoadSummaryData): Action =>
  withContext(action, { autoLoadEnabled: true, ...autoLoadAmounts(summary) });

/**
 * Returns the action that opens the editor of the auto-load amounts. It contains the amount that is
 * being added, so that the user finds it again after editing.
 */
export function modifyAction(action: Action, amount?: string): Action {
  return action.params?.requestContext && amount !== undefined
    ? withContext(action, { amount })
    : action;
}

const withContext = (action: Action, fields: object): Action => ({
  ...action,
  params: { ...action.params, requestContext: { ...action.params?.requestContext, ...fields } },
});

const autoLoadAmounts = (summary?: AutoLoadSummaryData) => ({
  triggerAmount: withoutSign(summary?.modifySection?.triggerSubtitle),
  topUpAmount: withoutSign(summary?.modifySection?.autoLoadSubtitle),
});

const withoutSign = (value?: RichTextValue) => textOrNone(value?.text)?.slice(1);

/** Whether the auto-load switch is on before the user changes it. */
export const isInitiallyOn = (summary?: AutoLoadSummaryData): boolean =>
  summary?.infoSection?.notActivated?.selected?.fallbackValue === true;

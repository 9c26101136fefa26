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

/** What the field holds once the server has sent its record; an amount that doesn't fit changes nothing. */
export function givenText(field: AmountInputValue, held = textOf(field.label)): string {
  const given = textOf(field.value);
  return given && (amountToShow(given, field) ?? held);
}

/** "1,500.5" as it is sent: "1500.50" */
export function getParsedAmount(text: string): string {
  const amount = getNumberFromCommaSeparatedAmount(text);
  return Number.isNaN(amount) ? '0' : amountTextToSend(amount);
}

interface Load extends Pick<UPILiteAddMoneyWidgetData, 'amountInput' | 'autoLoadSummary'> {
  /** As the field shows it. */
  amount: string;
  isAutoLoadEnabled: boolean;
}

/** The submit button's action with what the user has entered. */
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

/** The action of the card's own submit button, which stands there only while the switch is on. */
export const autoLoadAction = (action: Action, summary: AutoLoadSummaryData): Action =>
  withContext(action, { autoLoadEnabled: true, ...autoLoadAmounts(summary) });

/** Opens the editor of both amounts, which is to lead back to the amount that is being loaded. */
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

/** Where the switch of a card stands until the user changes it. */
export const startsOn = (summary?: AutoLoadSummaryData): boolean =>
  summary?.infoSection?.notActivated?.selected?.fallbackValue === true;

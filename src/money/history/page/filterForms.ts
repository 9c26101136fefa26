import { ContainerImageBankMapping } from '@/money/payments/chooseToPay/accountOptionParts';
import type {
  DropdownFieldValue,
  DropdownInputType,
  DropdownOption,
  FormWidgetData,
} from '@/network/wire/form';
import type { ButtonValue } from '@/network/wire/value';
import { optionsIn, type FilterFormData } from '@/serverPages/forms/filter/filterRules';
import {
  CARD_MARKER,
  filterStrings,
  filterTypes,
  statusFilters,
  typeFilters,
} from '../ledgerFilters';
import type { TxnPaymentMethod } from '../TransactionRepository';

/** Returns the filter form for the whole history, with the accounts that occur in it. */
export function getTxnFilterWidgetData(methods: readonly TxnPaymentMethod[]): FormWidgetData {
  return filterForm([
    field(filterTypes.METHOD, 'Method', 'CHECKBOX', methodOptions(methods)),
    statusField(),
    field(filterTypes.TYPE, 'Type', 'RADIO', [
      option(typeFilters.PAID),
      option(typeFilters.RECEIVED),
      option(typeFilters.SELF_PAY),
      option(typeFilters.CASHBACK),
    ]),
    dateField(),
  ]);
}

export function getRechargeFilterWidgetData(): FormWidgetData {
  return filterForm([statusField(), dateField()]);
}

/**
 * Finds the chosen options in this form by their titles. New accounts in the history may have
 * changed the id of an option since it was chosen, but never its title.
 */
export function chosenInForm(
  { renderableComponents = [] }: FormWidgetData,
  chosen: FilterFormData,
): FilterFormData {
  const options = renderableComponents.flatMap((each) => each?.value?.options ?? []);
  const inForm = (old: DropdownOption) => options.find(({ title }) => title === old.title) ?? old;
  return Object.fromEntries(
    Object.entries(chosen).map(([name, value]) => {
      const present = optionsIn(value).map(inForm);
      return [name, Array.isArray(value) ? present : present[0]];
    }),
  );
}

function filterForm(fields: DropdownFieldValue[]): FormWidgetData {
  return {
    formId: 'CHOOSE_TO_PAY',
    renderableComponents: fields.map((value) => ({ value })),
    applyButton: { value: button('Apply', 'SOLID') },
    clearAllButton: { value: button('Clear All', 'OUTLINE') },
  };
}

function button(title: string, buttonViewType: ButtonValue['buttonViewType']): ButtonValue {
  return {
    type: 'RichButtonValue',
    title,
    buttonViewType,
    buttonTextWeight: 'semibold',
    style: { flex: 1, flexDirection: 'row' },
  };
}

const statusField = () =>
  field(filterTypes.STATUS, 'Status', 'CHECKBOX', [
    option(statusFilters.SUCCESS),
    option(statusFilters.FAILED),
    option(statusFilters.PENDING),
  ]);

const dateField = () =>
  field(filterTypes.DATE_RANGE, 'Date Range', 'RADIO', Object.values(filterStrings).map(option));

function field(
  name: string,
  label: string,
  inputType: DropdownInputType,
  options: DropdownOption[],
): DropdownFieldValue {
  return {
    type: 'DropdownFormFieldValue',
    formFieldType: 'DROPDOWN',
    inputType,
    name,
    label,
    mandatory: false,
    disabled: false,
    options,
  };
}

const option = (title: string): DropdownOption => ({
  id: fixedId(title),
  title,
  type: 'IMAGE',
  disabled: false,
});

/** Encodes the title as at least 64 hexadecimal digits, so that its id is always the same. */
function fixedId(title: string): string {
  const codes = Array.from(title, (letter) => letter.charCodeAt(0).toString(16));
  return codes.join('').padStart(64, '0');
}

/** If the numbers of two accounts have the same ending, their ids also contain the bank's name. */
function methodOptions(methods: readonly TxnPaymentMethod[]): DropdownOption[] {
  const ids = methods.map(({ maskNumber, method }) => `${maskNumber}${markerOf(method)}`);
  return methods.map(({ maskNumber, method, bankName, bankCode }, index) => {
    const id = ids[index]!;
    const isShared = ids.indexOf(id) !== ids.lastIndexOf(id);
    return {
      id: isShared ? `${id} ${bankName}` : id,
      title: [bankName, markerOf(method), maskNumber].filter(Boolean).join(' '),
      type: 'IMAGE',
      disabled: false,
      image: ContainerImageBankMapping(method || 'SAVING', bankName, bankCode),
    };
  });
}

const markerOf = (method: string) => (method === 'CREDIT' ? CARD_MARKER : '');

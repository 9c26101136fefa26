import type { FormWidgetData } from '@/network/wire/form';
import { staticImage } from '@/platform/assets/staticImage';
import { chosenInForm, getRechargeFilterWidgetData, getTxnFilterWidgetData } from './filterForms';

const fieldsOf = ({ renderableComponents = [] }: FormWidgetData) =>
  renderableComponents.flatMap((each) => each?.value ?? []);
const optionsOf = (form: FormWidgetData) => fieldsOf(form).flatMap(({ options = [] }) => options);

const savings = { maskNumber: '1234', method: 'SAVINGS', bankCode: '', bankName: 'HDFC Bank' };
const card = { ...savings, method: 'CREDIT' };
const other = { ...savings, bankName: 'Kotak Bank' };
const unknown = { ...savings, maskNumber: '0099', method: '' };

test('each account in the history is an option with an id of its own', () => {
  const [method] = fieldsOf(getTxnFilterWidgetData([savings, card, other, unknown]));
  expect(method?.options).toMatchObject([
    { id: '1234 HDFC Bank', title: 'HDFC Bank 1234' },
    { id: '1234CC', title: 'HDFC Bank CC 1234' },
    { id: '1234 Kotak Bank', title: 'Kotak Bank 1234' },
    {
      id: '0099',
      image: { baseImage: { source: staticImage('upi_accounts/base_bank.png') } },
    },
  ]);
});

test('the forms for all payments and for recharges have the same options for status and date', () => {
  const all = getTxnFilterWidgetData([]);
  const recharges = getRechargeFilterWidgetData();
  const labels = (form: FormWidgetData) => fieldsOf(form).map(({ label }) => label);
  expect(labels(all)).toEqual(['Method', 'Status', 'Type', 'Date Range']);
  expect(labels(recharges)).toEqual(['Status', 'Date Range']);
  expect(optionsOf(all)).toEqual(expect.arrayContaining(optionsOf(recharges)));
  const ids = optionsOf(all).map(({ id }) => id);
  expect(new Set(ids).size).toBe(11);
  expect(ids.every((id) => /^[0-9a-f]{64,67}$/.test(id ?? ''))).toBe(true);
});

test('a chosen account stays chosen after another one with the same digits has been added', () => {
  const [before] = optionsOf(getTxnFilterWidgetData([savings]));
  const form = getTxnFilterWidgetData([savings, other]);
  const [after] = optionsOf(form);
  expect(after).not.toEqual(before);
  expect(chosenInForm(form, { method: [before!], type: null })).toEqual({ method: [after] });
});

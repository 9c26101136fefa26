import type { CredDetails } from '@/network/wire/npci';
import { getPostCLOverlayWidgetData } from './processingOverlay';

const inProcess = 'Payment in process';
const activation = 'Activation in Process';
const acme = { credType: ['pay'], txnAmount: '1500.00', payeeName: 'ACME STORES' };

test.each<[CredDetails, string | undefined, (string | undefined)[]]>([
  [acme, undefined, [inProcess, 'to Acme Stores', '₹1,500']],
  [{ ...acme, credType: ['collect', 'pay'] }, '00', [inProcess, 'to Acme Stores', '₹1,500']],
  [{ ...acme, txnAmount: '1234.5' }, undefined, [inProcess, 'to Acme Stores', '₹1,234.50']],
  [{ ...acme, txnAmount: '100000' }, undefined, [inProcess, 'to Acme Stores', '₹1,00,000']],
  [{ ...acme, txnAmount: undefined }, undefined, [inProcess, 'to Acme Stores', undefined]],
  [{ ...acme, txnAmount: '1,500.00' }, undefined, [inProcess, 'to Acme Stores', undefined]],
  [{ ...acme, payeeName: undefined }, undefined, [inProcess, '', '₹1,500']],
  [acme, '41', [activation, 'to UPI Lite', '₹1,500']],
  [{ ...acme, credType: ['setMpin'] }, '71', [activation, 'to UPI Lite', '₹1,500']],
  [{ ...acme, credType: ['setMpin'] }, '41', [undefined, '', undefined]],
  [{}, undefined, [undefined, '', undefined]],
])('the overlay for %j with purpose %s shows the texts %j', (request, purposeCode, texts) => {
  const { icon, superTitle, title, description } = getPostCLOverlayWidgetData(request, purposeCode);
  expect([superTitle?.text, title?.value?.text, description?.value?.text]).toEqual(texts);
  expect(icon?.source).toBe('PROCESSING');
});

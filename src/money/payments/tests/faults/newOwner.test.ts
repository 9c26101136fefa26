import { bottomButton } from '../../../../../backend/builders/message';
import { page } from '../../../../../backend/builders/page';
import { button } from '../../../../../backend/builders/widgets';
import { askAmount } from '../../../../../backend/pages/amount';
import { createPayer } from './payer';

test('the wallet pays nobody else than the page shows, even if a mobile number has a new owner', async () => {
  const payer = await createPayer();
  await payer.loadWallet();
  await payer.choosePayee('Ravi Menon', 15);
  await payer.see('UPI ID: ravi@kavora');
  await payer.seeLabel(/^Pay from zeniUPI Plus/);
  const formData = { otp: { otp: '1357' } };
  const login = { type: 'KVLOGIN__LOGIN', mobileNumber: '9876500001', formData };
  const body = JSON.stringify({ actionRequestContext: login });
  await fetch('http://backend/api/qzt/1/action/view', { method: 'POST', body });
  await payer.tap('Pay ₹15');
  await payer.see('UPI ID: 9876500001@kavora');
  expect(payer.find('This number has a new UPI ID. Please check the payee')).toBeTruthy();
  expect(await payer.payments()).toHaveLength(1);

  await payer.choosePayee('Ravi Menon', 15);
  await payer.see('UPI ID: 9876500001@kavora');
  await payer.tap('Pay ₹15');
  await payer.see('Paid to');
});

test('the wallet pays nobody whose address the page hasn’t shown yet', async () => {
  const payer = await createPayer();
  await payer.loadWallet();
  await payer.choosePayee('Ravi Menon', 15);
  await payer.seeLabel(/^Pay from zeniUPI Plus/);
  const before = await payer.payments();
  const open = bottomButton(button('To Meera', askAmount('CONTACT', '9876500002')));
  const envelope = { RESPONSE: page({ pn: 'Payee', pgid: 'payee' }, [open]) };
  await payer.control.addRule({ page: '/payee', envelope });
  await payer.control.addRule({ page: '/txn/amt/v3', delay: 30_000 });
  payer.goTo('/payee');
  await payer.tap('To Meera');
  await payer.type('Amount in rupees', '15');
  await payer.tap('Pay ₹15');
  await payer.see('Please check the payee');
  expect(await payer.payments()).toEqual(before);
});

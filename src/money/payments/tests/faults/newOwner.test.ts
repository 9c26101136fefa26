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

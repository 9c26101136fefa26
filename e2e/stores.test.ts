import { navigate } from '../backend/builders/action.ts';
import { page as pageOf } from '../backend/builders/page.ts';
import { card, cardSlot } from '../backend/builders/widgets.ts';
import { contactField } from './contacts.ts';
import { expect, test } from './fixtures.ts';
import {
  holdAnswers,
  KABIR,
  openProfile,
  pressBack,
  requestWith,
  sees,
  setNetwork,
  tap,
  untilDrawn,
} from './page.ts';
import { amountField, startPayment, submitPin } from './paying.ts';

test('contacts and payees of a user who has signed out never appear for the next one', async ({
  page,
  control,
  request,
}) => {
  // Farhan can get money as soon as he has signed up.
  const code = { formData: { otp: { otp: '1357' } } };
  const login = { type: 'KVLOGIN__LOGIN', mobileNumber: '9876500020', ...code };
  await request.post('/api/qzt/1/action/view', { data: { actionRequestContext: login } });
  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Ask for an invite');
  await tap(page, 'Allow');
  await sees(page, 'Tara Bose');
  await pressBack(page);
  await tap(page, 'Pay a contact');
  await contactField(page).fill('farhan');
  await startPayment(page, 'Farhan Ali', '20');
  await submitPin(page);
  await sees(page, '₹20');

  await page.goto('/app/?page=/dev/contacts');
  await tap(page, 'Pay a contact');
  // The payee is now above all contacts, where the server's suggestions were before.
  await expect(page.getByText('Farhan Ali').first()).toBeInViewport();
  await expect(page.getByText('Ravi Menon')).toHaveCount(1);
  await tap(page, 'Ravi Menon');
  await sees(page, 'UPI ID: ravi@kavora');
  await pressBack(page);
  await setNetwork(page, 'offline');
  await tap(page, 'Ravi Menon');
  await sees(page, 'UPI ID: ravi@kavora');
  await pressBack(page);
  await setNetwork(page, 'wifi');

  const letMeerasAddressCome = await holdAnswers(page, 'KVUPI__PHONE_TO_VPA');
  const isAsked = requestWith(page, 'KVUPI__PHONE_TO_VPA');
  await tap(page, 'Meera Iyer');
  await isAsked;
  // This closes the amount page, the list of contacts and the page that has opened it.
  for (let count = 0; count < 3; count += 1) {
    await pressBack(page);
  }
  await openProfile(page);
  await tap(page, 'Log out');
  await tap(page, `Continue as ${KABIR}`);
  await letMeerasAddressCome();

  // No link opens a page for a user without UPI, so the profile gets a link to the contacts.
  const leading = card('Contacts', undefined, navigate('/dev/contacts'));
  const profile = pageOf({ pn: 'Profile', pgid: 'profile' }, [cardSlot('leading', [leading])]);
  await control.addRule({ page: '/profile', envelope: { RESPONSE: profile } });
  await openProfile(page);
  await tap(page, 'Contacts');
  await tap(page, 'Ask for an invite');
  await sees(page, 'Zoya Khan');
  await expect(page.getByText('Tara Bose')).toHaveCount(0);
  await pressBack(page);
  await tap(page, 'Pay a contact');
  await sees(page, 'Ravi Menon');
  await expect(page.getByText('Farhan Ali').first()).not.toBeInViewport();
  await setNetwork(page, 'offline');
  await tap(page, 'Meera Iyer');
  await expect(amountField(page)).toBeVisible();
  await untilDrawn(page);
  await expect(page.getByText(/^UPI ID/)).toHaveCount(0);
});

import { landedOn, landIn, type Situation } from '@/testing/launchApp';

jest.mock('@/native/systemName', () => ({ systemName: 'ios' }));

const link = 'kavora://app/demo/one?a=1';
const linked = ['bottomTab', '/demo/one?a=1'];

// This system keeps no second copy of the session, and gives nobody access to SIM cards.
test.each<[string, Situation, string[], number]>([
  ['nobody', { who: 'NOBODY' }, ['/login'], 1],
  ['a user without UPI', { who: 'NEW' }, ['/upi/onboard/sim_select'], 1],
  ['a user', {}, ['bottomTab'], 0],
  ['a user without biometrics', { lacksBiometrics: true }, ['/setMPIN'], 0],
  ['a link', { entry: ['link', link] }, linked, 1],
  ['a link offline', { entry: ['link', link], isOffline: true }, ['bottomTab', '/errorScreen'], 0],
  ['a notification', { entry: ['notification', link] }, linked, 1],
  ['a shortcut', { entry: ['shortcut', link] }, linked, 1],
  ['a payment', { entry: ['link', 'upi://pay?pa=meera@kavora&am=20'] }, ['/txn/amt/v3'], 0],
  ['a mandate', { entry: ['link', 'upi://mandate?pa=music@kavora'] }, ['/upi/mandate'], 1],
])('%s', async (_, situation, pages, calls) => {
  expect(await landIn({ ...situation, lacksPermissions: true })).toEqual(landedOn(pages, calls));
});

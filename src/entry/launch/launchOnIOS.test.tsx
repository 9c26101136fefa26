import { landedOn, landIn, type Situation } from '@/testing/launchApp';

jest.mock('@/native/systemName', () => ({ systemName: 'ios' }));

const link = 'kavora://app/demo/one?a=1';
const linked = ['bottomTab', '/demo/one?a=1'];

// Each case lists the pages that are open in the end, and how often the server was asked for the
// state of the user. On iOS, there is no second copy of the session, and no app can read the SIM
// cards.
test.each<[string, Situation, string[], number]>([
  ['without a user', { who: 'NOBODY' }, ['/login'], 1],
  ['without UPI', { who: 'NEW' }, ['/upi/onboard/sim_select'], 1],
  ['with UPI', {}, ['bottomTab'], 0],
  ['without biometrics', { lacksBiometrics: true }, ['/setMPIN'], 0],
  ['by a link', { entry: ['link', link] }, linked, 1],
  [
    'by a link, offline',
    { entry: ['link', link], isOffline: true },
    ['bottomTab', '/errorScreen'],
    0,
  ],
  ['by a notification', { entry: ['notification', link] }, linked, 1],
  ['by a shortcut', { entry: ['shortcut', link] }, linked, 1],
  ['for a payment', { entry: ['link', 'upi://pay?pa=meera@kavora&am=20'] }, ['/txn/amt/v3'], 0],
  ['for a mandate', { entry: ['link', 'upi://mandate?pa=music@kavora'] }, ['/upi/mandate'], 1],
])('a start on iOS %s (%j) opens %j', async (_, situation, pages, calls) => {
  expect(await landIn({ ...situation, lacksPermissions: true })).toEqual(landedOn(pages, calls));
});

/*
 * The tests send share requests to the simulated phone and check both the call that its share
 * sheet receives and the event that is logged. The last one loads a picture from a scripted local
 * server to see when it is asked again.
 */
import { phone } from '@/native/simulated/phone';
import type { ShareRequest } from '@/network/wire/action';
import { startScriptedServer } from '@/testing/testServers';
import { imageUrlToBase64 } from './imageUrlToBase64';
import { openShareDialog } from './openShareDialog';

beforeEach(() => phone.reset());

const reported = () =>
  phone.events
    .filter(({ service }) => service === 'VurorovInsight')
    .map(({ name, attributes: { shareURL, error } }) => ({ name, shareURL, error }));

const picture = 'data:image/png;base64,iVBORw0KGgo=';

// The second row has `shareSingle` but no phone number, so it goes to the general sheet. The third
// has both and gets `whatsapp` as the default app. Only a `data:` address is shortened for the
// log, up to its comma.
test.each<[ShareRequest, call: string, content: object, shareURL: string | undefined]>([
  [{}, 'open', { title: 'Share', message: '' }, undefined],
  [
    { title: 'Pay me', message: 'Scan this', url: picture, shareSingle: true },
    'open',
    { title: 'Pay me', message: 'Scan this', url: picture },
    'data:image/png;base64,',
  ],
  [
    { shareSingle: true, mobileNumber: '9000000001', url: 'https://a.example/b.png' },
    'openSingle',
    {
      title: 'Share',
      message: '',
      url: 'https://a.example/b.png',
      social: 'whatsapp',
      whatsAppNumber: '9000000001',
    },
    'https://a.example/b.png',
  ],
])('the request %j calls %s with %j', async (request, call, content, shareURL) => {
  await openShareDialog(request);
  expect(phone.calls('ShareSheet')).toMatchObject([{ call, args: [content] }]);
  expect(reported()).toEqual([{ name: 'clientshare_successfully', shareURL }]);
});

test('a failed share is logged without the picture', async () => {
  phone.reject('ShareSheet', 'open', new Error('User did not share'));
  await openShareDialog({ url: picture });
  expect(reported()).toEqual([
    {
      name: 'clientshare_failed',
      shareURL: 'data:image/png;base64,',
      error: expect.stringContaining('User did not share'),
    },
  ]);
});

test('a picture is loaded only once, and an error page does not count as one', async () => {
  const server = await startScriptedServer();
  const url = `${server.origin}code.png`;
  // The answers are used in this order: the first load gets the 404, the second the picture.
  server.script([{ status: 404, body: 'Not found' }, { body: 'picture' }]);
  await expect(imageUrlToBase64(url)).rejects.toThrow('404');
  expect(await imageUrlToBase64(url)).toBe(btoa('picture'));
  expect(await imageUrlToBase64(url)).toBe(btoa('picture'));
  // Three loads make two requests. The failure wasn't kept, so the second load asked again, and
  // the third got the stored picture.
  expect(server.requests).toHaveLength(2);
  server.close();
});

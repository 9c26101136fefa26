import { FILM_SERVICE_ORIGIN } from '@/platform/settings/buildSettings';
import { playerAddress } from './VideoWidget';

test.each([
  ['dQ_w-9', `${FILM_SERVICE_ORIGIN}/embed/dQ_w-9`],
  ['', undefined],
  ['..', undefined],
  ['A1?autoplay=1', undefined],
  ['../redirect/x', undefined],
  ['A1\n', undefined],
])('the player of video %j', (id, address) => {
  expect(playerAddress(id)).toBe(address);
});

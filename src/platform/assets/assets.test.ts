import { phone } from '@/native/simulated/phone';
import { requireLottieAsset } from './lottieAssets';
import { IconNameToIconComponentMapping, ImageNameToImageAssetMapping } from './remotePictures';
import { ASSET, requireAsset } from './requireAsset';
import { playSound, requireSoundAsset } from './sounds';
import { staticImage } from './staticImage';

test('every asset key has a resource', () => {
  const keys = Object.values(ASSET);
  expect(keys).toHaveLength(95);
  expect(keys.filter((key) => requireAsset(key) === undefined)).toEqual([]);
});

test('an animation is found by the name that the server gives it', () => {
  expect(requireLottieAsset('SUCCESS')).toBe(requireAsset(ASSET.TXN_SUCCESS_LOTTIE));
  expect(requireLottieAsset('BENTO_CARD_INIT')).toBe(requireAsset(ASSET.BENTO_CARD_LOTTIE_INIT));
});

test.each([
  ['requireAsset', requireAsset, ['SUCCESS', '', 'constructor', 'toString', '__proto__']],
  ['requireLottieAsset', requireLottieAsset, ['TXN_SUCCESS_LOTTIE', '', 'constructor']],
  ['requireSoundAsset', requireSoundAsset, ['NPCI_TRANSACTION_AUDIO_SUCCESS', '', 'constructor']],
] as const)('%s returns undefined for an unknown key', (_, find, texts) => {
  for (const text of texts) expect(find(text)).toBeUndefined();
});

test('a remote picture is replaced only at its exact address, and by an icon or a picture but not both', () => {
  const source = staticImage('app/self_pay.png');
  expect(IconNameToIconComponentMapping.get(source)).toBe('UserUpLight');
  expect(IconNameToIconComponentMapping.get(`${source}?v=2`)).toBeUndefined();
  expect(IconNameToIconComponentMapping.size).toBe(69);
  expect(ImageNameToImageAssetMapping.size).toBe(42);
  const inBoth = [...ImageNameToImageAssetMapping.keys()].filter((address) =>
    IconNameToIconComponentMapping.has(address),
  );
  expect(inBoth).toEqual([]);
});

test('only sounds that ship with the app are played', () => {
  playSound('npci_transaction_audio_success');
  playSound('constructor');
  expect(phone.calls('SoundPlayer', 'play')).toHaveLength(1);
});

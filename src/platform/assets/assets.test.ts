import { requireLottieAsset } from './lottieAssets';
import { ASSET, requireAsset } from './requireAsset';
import { requireSoundAsset } from './sounds';

test('every key has a resource of its own', () => {
  const keys = Object.values(ASSET);
  expect(keys).toHaveLength(94);
  expect(keys.filter((key) => requireAsset(key) === undefined)).toEqual([]);
});

test('the server names six animations', () => {
  expect(requireLottieAsset('SUCCESS')).toBe(requireAsset(ASSET.TXN_SUCCESS_LOTTIE));
  expect(requireLottieAsset('BENTO_CARD_INIT')).toBe(requireAsset(ASSET.BENTO_CARD_LOTTIE_INIT));
});

test.each([
  ['requireAsset', requireAsset, ['SUCCESS', '', 'constructor', 'toString', '__proto__']],
  ['requireLottieAsset', requireLottieAsset, ['TXN_SUCCESS_LOTTIE', '', 'constructor']],
  ['requireSoundAsset', requireSoundAsset, ['NPCI_TRANSACTION_AUDIO_SUCCESS', '', 'constructor']],
] as const)('%s gives nothing for a text that is no key', (_, find, texts) => {
  for (const text of texts) expect(find(text)).toBeUndefined();
});

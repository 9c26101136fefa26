import { ownEntry } from '@/platform/json';
import { IMAGE_ASSETS, type ImageAsset, type ImageAssetKey } from './imageAssets';
import { LOTTIE_ASSETS, type LottieAssetKey, type LottieSource } from './lottieAssets';

export type ASSET = LottieAssetKey | ImageAssetKey;

type AssetResource = LottieSource | ImageAsset;

const resources: Readonly<Record<ASSET, AssetResource>> = { ...LOTTIE_ASSETS, ...IMAGE_ASSETS };

/** The key of every picture and animation that ships with the app. */
export const ASSET = Object.fromEntries(Object.keys(resources).map((key) => [key, key])) as {
  readonly [Key in ASSET]: Key;
};

/** The picture or animation with this key, or `undefined` if the key is unknown. */
export function requireAsset(key: ImageAssetKey): ImageAsset;
export function requireAsset(key: LottieAssetKey): LottieSource;
export function requireAsset(key: string): AssetResource | undefined;
export function requireAsset(key: string): AssetResource | undefined {
  return ownEntry(resources, key);
}

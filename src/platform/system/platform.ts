import { systemName } from '@/native/systemName';

export const PlatformType = {
  ANDROID: 'android',
  WEB: 'web',
  IOS: 'ios',
  WINDOWS: 'windows',
  UNKNOWN: 'unknown',
} as const;
export type PlatformType = (typeof PlatformType)[keyof typeof PlatformType];

const platforms: Partial<Record<string, PlatformType>> = {
  ios: PlatformType.IOS,
  android: PlatformType.ANDROID,
  web: PlatformType.WEB,
};

export function getPlatform(): PlatformType {
  return platforms[systemName] ?? PlatformType.UNKNOWN;
}

export const isIOS = getPlatform() === PlatformType.IOS;
export const isAndroid = getPlatform() === PlatformType.ANDROID;

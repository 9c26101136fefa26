import type { ImageSourcePropType } from 'react-native';
import type { ImageValue } from '@/network/wire/ImageValue';
import { requireAsset } from '@/platform/assets/requireAsset';
import { IconNameToIconComponentMapping } from '@/platform/constants/IconNameToIconComponentMapping';
import { ImageNameToImageAssetMapping } from '@/platform/constants/ImageNameToImageAssetMapping';
import { getIconComponent } from '../icons/getIconComponent';

/** The drawing that stands for the picture's address. */
export function iconOf({ source = '' }: ImageValue) {
  return getIconComponent(IconNameToIconComponentMapping.get(source));
}

/** The value with the app's own copy of its picture, if the app brings one. */
export function withOwnPicture(value: ImageValue): ImageValue {
  const asset = ImageNameToImageAssetMapping.get(value.source ?? '');
  return asset ? { ...value, requireSource: requireAsset(asset) } : value;
}

/** What the toolkit's image draws for a value; nothing for a value without a picture. */
export function pictureSource(value?: ImageValue | null): ImageSourcePropType | undefined {
  const uri = value?.source || value?.dynamicImageUrl;
  return value?.requireSource ?? (uri ? { uri } : undefined);
}

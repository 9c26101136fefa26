import type { ContainerViewType } from '@/designsystem/avatar/ContainerViewType';
import type { IconSize } from '@/designsystem/avatar/IconSize';
import type { ChildImagePosition } from '@/designsystem/image/ChildImagePosition';
import type { ImageValue } from './ImageValue';
import type { ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';

/** A letter in a coloured box, for people without a picture. */
export interface AvatarValue {
  /** "AvatarValue", or "ContainerAvatarValue" for one with a badge. */
  type?: string;
  /** The name: its first letter is shown, all of it picks the colour. */
  charToShow?: string;
  image?: ImageValue;
  iconSize?: IconSize;
  containerViewType?: ContainerViewType;
  /** The badge. */
  childImage?: ImageValue;
  childImagePosition?: ChildImagePosition;
  containerStyle?: ServerViewStyle;
  shimmerProps?: ShimmerProps;
}

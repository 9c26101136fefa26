import type { ContainerViewType } from '@/designsystem/avatar/ContainerViewType';
import type { IconSize } from '@/designsystem/avatar/IconSize';
import type { ChildImagePosition } from '@/designsystem/image/ChildImagePosition';
import type { ImageAsset } from '@/platform/assets/imageAssets';
import type { ServerViewStyle } from './ServerStyle';
import type { ShimmerProps } from './ShimmerProps';

export interface ImageValue {
  /** "ImageValue"; values that the app builds also say "imageValue". */
  type?: string;
  /** Address of the picture. Many addresses stand for a picture or icon that the app brings. */
  source?: string;
  /** A picture of the app's own; never sent by the server. */
  requireSource?: ImageAsset;
  dynamicImageUrl?: string;
  alternateText?: string;
  width?: number;
  height?: number;
  /** Only its margins count where an icon is drawn in place of the picture. */
  style?: ServerViewStyle;
  /** Size and shape of the box around the picture; each counts only beside the other. */
  iconSize?: IconSize;
  containerViewType?: ContainerViewType;
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center';
  shimmerProps?: ShimmerProps;
}

/** A picture with a small one at its edge. */
export interface ContainerImageValue {
  type: 'ContainerImageValue';
  baseImage?: ImageValue;
  /** Its own size also says how far it hangs over the edge. */
  childImage?: ImageValue;
  childImagePosition?: ChildImagePosition;
  /** true when absent. */
  showChildImage?: boolean;
  childImageContainerStyle?: ServerViewStyle;
  /** Shape and border of the box that a card draws around it. */
  containerViewType?: ContainerViewType;
  style?: ServerViewStyle;
}

import type { ViewStyle } from 'react-native';
import type { ImageValue } from '@/network/wire/ImageValue';
import { ownEntry } from '@/platform/json/ownEntry';
import { number } from '../styles/styleReaders';
import type { ChildImagePosition } from './ChildImagePosition';

interface Place {
  edges: Pick<ViewStyle, 'left' | 'right' | 'top' | 'bottom'>;
  /** Shares of the badge picture's own size. */
  right: number;
  down: number;
}

const places: Record<ChildImagePosition, Place> = {
  TOP_LEFT: { edges: { left: 0, top: 0 }, right: -0.22, down: -0.22 },
  TOP_RIGHT: { edges: { right: 0, top: 0 }, right: 0.22, down: -0.22 },
  BOTTOM_LEFT: { edges: { left: 0, bottom: 0 }, right: -0.22, down: 0.22 },
  BOTTOM_RIGHT: { edges: { right: 0, bottom: 0 }, right: 0.22, down: 0.22 },
  CENTER: { edges: {}, right: -0.5, down: -0.5 },
};

/** Where a badge sits in the box of its picture: at a corner it hangs over the edge a little. */
export function badgePlacement(position: string | undefined, badge: ImageValue): ViewStyle {
  const place = ownEntry(places, position ?? '');
  if (!place) {
    return {};
  }
  const translateX = place.right * (number(badge.width) ?? 0);
  const translateY = place.down * (number(badge.height) ?? 0);
  return { ...place.edges, transform: [{ translateX }, { translateY }] };
}

import type { ViewStyle } from 'react-native';
import { flex } from '@/designsystem/styles/styleReaders';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { LayoutParams } from '@/network/wire/page';

interface Sides {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/** How a page, a slot or a list of cards lies in its surroundings, as a view style. */
export function getStyleFromLayoutDetails(
  details: LayoutParams | undefined,
): ViewStyle | undefined {
  if (!details) {
    return undefined;
  }
  const padding = sidesIn(details.padding);
  const margin = sidesIn(details.margin);
  return {
    backgroundColor: details.backgroundColor,
    paddingTop: normalizeVertical(padding.top),
    paddingBottom: normalizeVertical(padding.bottom),
    paddingLeft: normalizeHorizontal(padding.left),
    paddingRight: normalizeHorizontal(padding.right),
    marginTop: normalizeVertical(margin.top),
    marginBottom: normalizeVertical(margin.bottom),
    marginLeft: normalizeHorizontal(margin.left),
    marginRight: normalizeHorizontal(margin.right),
    borderRadius: normalizeHorizontal(radiusIn(details.borderRadius)),
    borderTopRightRadius: details.borderTopRightRadius || 0,
    borderTopLeftRadius: details.borderTopLeftRadius || 0,
    borderBottomLeftRadius: details.borderBottomLeftRadius || 0,
    borderBottomRightRadius: details.borderBottomRightRadius || 0,
    flex: flex(details.flex),
  };
}

/** One to four whole pixel numbers in the order of CSS; of three, none is for the left side. */
function sidesIn(shorthand: string | undefined): Sides {
  const isReadable = /^\d+px( +\d+px){0,3}$/.test(shorthand ?? '');
  const values = isReadable ? (shorthand ?? '').split(/ +/).map((size) => parseInt(size, 10)) : [];
  const [top = 0, right = top, bottom = top, left = values.length === 3 ? 0 : right] = values;
  return { top, right, bottom, left };
}

/** The number before a unit of two letters, whichever it is; 0 for any other value. */
function radiusIn(text: unknown): number {
  const digits = typeof text === 'string' ? text.slice(0, -2) : '';
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}

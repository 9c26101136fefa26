import { StyleSheet, type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

interface Size {
  width?: number | null;
  height?: number | null;
}

interface Layout {
  /** Around the picture, where a style keeps a distance from it. */
  box?: ViewStyle;
  picture: ImageStyle;
}

/**
 * A picture takes both styles itself: its size replaces that of its server style, and gives way to
 * that of the caller's. Only padding needs a box, since the toolkit's image has none. There the
 * picture fills a box that has a size, and else keeps its own.
 */
export function pictureLayout(
  { width, height }: Size,
  serverStyle: ViewStyle,
  style: StyleProp<ViewStyle>,
): Layout {
  // Left out where it is absent, or a picture of the app would not have the size of its file.
  const size = { ...(width != null && { width }), ...(height != null && { height }) };
  const callerStyle = StyleSheet.flatten(style) ?? {};
  const box = { ...serverStyle, ...callerStyle };
  if (!Object.entries(box).some(([key, value]) => key.startsWith('padding') && value)) {
    return { picture: { ...serverStyle, ...size, ...callerStyle } as ImageStyle };
  }
  return {
    box,
    picture: {
      ...size,
      ...(box.width != null && { width: '100%' }),
      ...(box.height != null && { height: '100%' }),
    },
  };
}

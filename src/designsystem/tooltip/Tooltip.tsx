/*
 * Draws a box beside an anchor, which is a View around the children. While the tooltip is visible,
 * the box measures the anchor in the window and learns its own size from its layout. Once both are
 * known, placeTooltip turns them into a position. Until then the box is laid out but fully
 * transparent, so it is not seen in the wrong place.
 */
import {
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type PropsWithChildren,
  type ReactNode,
  type RefObject,
} from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { OverflowView } from '../button/OverflowView';
import { tesselPalette } from '../tokens/tesselPalette';
import { placeTooltip, type Frame, type TooltipPlacement } from './placeTooltip';

interface Props extends PropsWithChildren, TooltipPlacement {
  isVisible: boolean;
  /** Asks to be closed: a press outside, the back button, or the screen is left. */
  onClose: () => void;
  content: ReactNode;
}

/** Shows `content` in a black box by its children, over everything else. */
export function Tooltip({ isVisible, children, ...box }: Props) {
  // Points to a View that is not collapsable: Android may otherwise leave out a View that draws
  // nothing, and there would be nothing to measure.
  const anchor = useRef<ComponentRef<typeof View>>(null);
  return (
    <View ref={anchor} collapsable={false}>
      {children}
      {isVisible ? <TooltipBox {...box} anchor={anchor} /> : null}
    </View>
  );
}

interface BoxProps extends Omit<Props, 'isVisible' | 'children'> {
  anchor: RefObject<ComponentRef<typeof View> | null>;
}

function TooltipBox({ anchor, onClose, content, ...placement }: BoxProps) {
  const [anchorFrame, setAnchorFrame] = useState<Frame>();
  const [size, setSize] = useState<{ width: number; height: number }>();
  const window = useWindowDimensions();

  // The box is mounted anew at each opening, so the anchor is measured again each time.
  useLayoutEffect(() => {
    anchor.current?.measureInWindow((x, y, width, height) =>
      setAnchorFrame({ x, y, width, height }),
    );
  }, [anchor]);

  // Undefined until both measurements are in, whichever comes first.
  const isPlaced = anchorFrame && size;
  return (
    <OverflowView
      isVisible
      onBackgroundPress={onClose}
      containerStyle={[styles.box, !isPlaced && styles.unplaced]}
      position={isPlaced && placeTooltip(anchorFrame, size, window, placement)}
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
    >
      {content}
    </OverflowView>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: '95%', padding: 8, borderRadius: 8, backgroundColor: tesselPalette.black },
  // Its size is measured before it is seen.
  unplaced: { opacity: 0 },
});

import {
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type PropsWithChildren,
  type ReactNode,
  type RefObject,
} from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { tesselPalette } from '../tokens/colors';
import { DefaultButton, type ButtonProps } from './ButtonView';
import { OverflowView } from './OverflowView';

export interface ToolTipButtonProps extends ButtonProps {
  /** Replaces the text of the record. */
  tooltipText?: string;
  /** "top" or "bottom". The default is below the button. */
  verticalTooltipPosition?: string;
  /** "left" or "right": where the tooltip extends from the button. By default it is centred. */
  horizontalTooltipPosition?: string;
}

/** A button that opens a tooltip. It never calls `onClick`. */
export function ToolTipButton({
  value,
  isDisabled,
  isLoading,
  tooltipText,
  verticalTooltipPosition,
  horizontalTooltipPosition,
}: ToolTipButtonProps) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <Tooltip
      isVisible={isOpen}
      onClose={() => setIsOpen(false)}
      verticalPosition={verticalTooltipPosition}
      horizontalPosition={horizontalTooltipPosition}
      verticalShift={-40}
      content={
        <Text allowFontScaling={false} style={styles.text}>
          {tooltipText || value.toolTipText}
        </Text>
      }
    >
      <DefaultButton
        value={value}
        isDisabled={isDisabled}
        isLoading={isLoading}
        onClick={() => setIsOpen(true)}
      />
    </Tooltip>
  );
}

interface TooltipProps extends PropsWithChildren, TooltipPlacement {
  isVisible: boolean;
  /** Called when the user presses beside the box, presses the back button or leaves the screen. */
  onClose: () => void;
  content: ReactNode;
}

/** Shows `content` in a black box next to its children, above everything else in the app. */
export function Tooltip({ isVisible, children, ...box }: TooltipProps) {
  const anchor = useRef<ComponentRef<typeof View>>(null);
  return (
    <View ref={anchor} collapsable={false}>
      {children}
      {isVisible ? <TooltipBox {...box} anchor={anchor} /> : null}
    </View>
  );
}

interface BoxProps extends Omit<TooltipProps, 'isVisible' | 'children'> {
  anchor: RefObject<ComponentRef<typeof View> | null>;
}

function TooltipBox({ anchor, onClose, content, ...placement }: BoxProps) {
  const [anchorFrame, setAnchorFrame] = useState<Frame>();
  const [size, setSize] = useState<{ width: number; height: number }>();
  const window = useWindowDimensions();

  useLayoutEffect(() => {
    anchor.current?.measureInWindow((x, y, width, height) =>
      setAnchorFrame({ x, y, width, height }),
    );
  }, [anchor]);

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
  text: {
    maxWidth: 300,
    color: tesselPalette.white,
    fontFamily: 'AnekLatin-Regular',
    fontWeight: '500',
    fontSize: 12,
    lineHeight: 16,
  },
  box: { maxWidth: '95%', padding: 8, borderRadius: 8, backgroundColor: tesselPalette.black },
  // The position depends on the box's size, which is only known once the box has been drawn.
  unplaced: { opacity: 0 },
});

interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Size {
  width: number;
  height: number;
}

export interface TooltipPlacement {
  /** "top" or "bottom". Any other text means below the anchor. */
  verticalPosition?: string;
  /** "left" or "right": where the box extends from the anchor. Any other text centres the box. */
  horizontalPosition?: string;
  /** How far the box is moved down. */
  verticalShift?: number;
}

/** The distance between anchor and box. Below the anchor, the user's finger needs room. */
const GAP_ABOVE = 8;
const GAP_BELOW = 48;
/** The box keeps this distance from the edges of the window. */
const MARGIN = 8;

/** Returns where a box of the given size belongs. It is always inside the window. */
export function placeTooltip(anchor: Frame, box: Size, window: Size, placement: TooltipPlacement) {
  const { verticalPosition, horizontalPosition, verticalShift = 0 } = placement;
  const top =
    verticalPosition === 'top'
      ? anchor.y - GAP_ABOVE - box.height
      : anchor.y + anchor.height + GAP_BELOW;
  const centred = anchor.x + (anchor.width - box.width) / 2;
  const left =
    { left: anchor.x + anchor.width - box.width, right: anchor.x }[horizontalPosition ?? ''] ??
    centred;
  return {
    top: keepInside(top + verticalShift, window.height - box.height),
    left: keepInside(left, window.width - box.width),
  };
}

function keepInside(start: number, room: number): number {
  return Math.max(MARGIN, Math.min(start, room - MARGIN));
}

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
  /** In place of the record's own text. */
  tooltipText?: string;
  /** "top" or "bottom"; below the button when left out. */
  verticalTooltipPosition?: string;
  /** "left" or "right" of the button's middle; centred when left out. */
  horizontalTooltipPosition?: string;
}

/** Explains something; a press never calls the caller's `onClick`. */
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
  /** Asks to be closed: a press outside, the back button, or the screen is left. */
  onClose: () => void;
  content: ReactNode;
}

/** Shows `content` in a black box by its children, over everything else. */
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
  // Its size is measured before it is seen.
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
  /** "left" or "right": where the box extends from the anchor. Otherwise it is centred on it. */
  horizontalPosition?: string;
  /** Moves the box down. */
  verticalShift?: number;
}

/** Between the anchor and the box. A box below also keeps clear of the finger on its anchor. */
const GAP_ABOVE = 8;
const GAP_BELOW = 48;
/** Left free at each edge of the window. */
const MARGIN = 8;

/** Where a box of the given size stands by its anchor, always inside the window. */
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
    top: inside(top + verticalShift, window.height - box.height),
    left: inside(left, window.width - box.width),
  };
}

function inside(start: number, room: number): number {
  return Math.max(MARGIN, Math.min(start, room - MARGIN));
}

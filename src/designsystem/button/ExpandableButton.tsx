import { useRef, useState, type ComponentRef, type ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Action } from '@/network/wire/action';
import { listOf } from '@/platform/json';
import { useDeviceContext } from '@/platform/system/windowSize';
import { LoadingComponent } from '../animation/LoadingComponent';
import { tesselPalette } from '../tokens/colors';
import { DefaultButton, type ButtonProps } from './ButtonView';
import { OverflowView } from './OverflowView';

interface Size {
  width: number;
  height: number;
}

/** However short its entries. */
const leastMenuSize: Size = { width: 128, height: 48 };

interface Props extends Omit<ButtonProps, 'onClick'> {
  /** Runs the action of an entry. */
  onClick: (action: Action) => unknown;
  /** Of the last action that was run. */
  isActionLoading: boolean;
  isActionSuccess: boolean;
  /** Draws an entry, which may be a button of any kind. */
  EntryButton: ComponentType<ButtonProps>;
}

/** Opens the menu of its record's buttons, to its left. */
export function ExpandableButton({
  value,
  isDisabled,
  isLoading,
  onClick,
  isActionLoading,
  isActionSuccess,
  EntryButton,
}: Props) {
  const [isOpen, setIsOpen] = useState(false);
  const [place, setPlace] = useState<{ left: number; top: number }>();
  const [menuSize, setMenuSize] = useState(leastMenuSize);
  const wrapper = useRef<ComponentRef<typeof View>>(null);
  const window = useDeviceContext();
  const close = () => setIsOpen(false);

  const [wasSuccess, setWasSuccess] = useState(isActionSuccess);
  if (wasSuccess !== isActionSuccess) {
    setWasSuccess(isActionSuccess);
    // An action that has done its work closes a menu that was opened again meanwhile.
    setIsOpen(isOpen && !isActionSuccess);
  }

  function open() {
    wrapper.current?.measureInWindow((left, top) => {
      setPlace({ left, top });
      setIsOpen(true);
    });
  }

  function choose(action?: Action) {
    if (action) {
      onClick(action);
      close();
    }
  }

  return (
    <View ref={wrapper} collapsable={false}>
      <DefaultButton value={value} isDisabled={isDisabled} isLoading={isLoading} onClick={open} />
      <OverflowView
        isVisible={isOpen}
        onBackgroundPress={close}
        containerStyle={[styles.menu, isActionLoading && styles.withLoader]}
        position={place && placeMenu(place, menuSize, window)}
        onLayout={({ nativeEvent }) => setMenuSize(nativeEvent.layout)}
      >
        <ScrollView style={isActionLoading && styles.dimmed} contentContainerStyle={styles.entries}>
          {listOf(value.buttons).map((entry, index) =>
            entry.value ? (
              <EntryButton key={index} value={entry.value} onClick={() => choose(entry.action)} />
            ) : null,
          )}
        </ScrollView>
        {isActionLoading ? <LoadingComponent noNavBarChange style={styles.loading} /> : null}
      </OverflowView>
    </View>
  );
}

const styles = StyleSheet.create({
  menu: {
    borderRadius: 6,
    padding: 8,
    minHeight: leastMenuSize.height,
    minWidth: leastMenuSize.width,
    maxHeight: 300,
    backgroundColor: tesselPalette.white,
    zIndex: 10,
    elevation: 2,
    shadowColor: tesselPalette.black,
    shadowRadius: 4,
    shadowOffset: { width: 0, height: 2 },
    shadowOpacity: 0.5,
  },
  withLoader: { minHeight: 124 },
  // A link is 20 high: so each has a finger's height to itself.
  entries: { alignItems: 'flex-start', gap: 24, padding: 8 },
  dimmed: { opacity: 0.2 },
  loading: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});

const GAP = 2;
/** Left free at each edge of the window. */
const MARGIN = 8;

/**
 * A menu begins level with its button and ends just left of it. Where a part of it would lie outside
 * the window, it moves inwards. Distances from the window's edges.
 */
export function placeMenu(button: { left: number; top: number }, menu: Size, window?: Size) {
  if (!window) {
    return { top: button.top, right: 0 };
  }
  return {
    top: Math.max(0, Math.min(button.top, window.height - menu.height - MARGIN)),
    right: Math.max(
      0,
      Math.min(window.width - button.left + GAP, window.width - menu.width - MARGIN),
    ),
  };
}

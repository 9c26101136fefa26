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

const minMenuSize: Size = { width: 128, height: 48 };

interface Props extends Omit<ButtonProps, 'onClick'> {
  /** Runs the action of an entry. */
  onClick: (action: Action) => unknown;
  /** These two tell the state of the action that was last run. */
  isActionLoading: boolean;
  isActionSuccess: boolean;
  /** Draws an entry of the menu, which may be a button of any kind. */
  EntryButton: ComponentType<ButtonProps>;
}

/** A button that opens a menu to its left. The entries are the `buttons` of its record. */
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
  const [menuSize, setMenuSize] = useState(minMenuSize);
  const wrapper = useRef<ComponentRef<typeof View>>(null);
  const window = useDeviceContext();
  const close = () => setIsOpen(false);

  const [wasSuccess, setWasSuccess] = useState(isActionSuccess);
  if (wasSuccess !== isActionSuccess) {
    setWasSuccess(isActionSuccess);
    // The user may have opened the menu again while the action ran. Its success closes the menu.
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
    minHeight: minMenuSize.height,
    minWidth: minMenuSize.width,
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
  // An entry that is a link is only 20 high. The gap leaves room for each link's touch area.
  entries: { alignItems: 'flex-start', gap: 24, padding: 8 },
  dimmed: { opacity: 0.2 },
  loading: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});

/** Distance between the button and its menu. */
const GAP = 2;
/** The menu keeps this distance from the edges of the window. */
const MARGIN = 8;

/**
 * Places the top of the menu level with that of its button, and the menu to the left of the button.
 * If a part would be outside the window, the menu is moved inwards. The result contains distances
 * from the edges of the window.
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

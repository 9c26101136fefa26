import type { ComponentType, PropsWithChildren } from 'react';
import {
  Pressable,
  TouchableOpacity,
  View,
  type StyleProp,
  type TouchableOpacityProps,
  type ViewStyle,
} from 'react-native';
import type { Action } from '@/network/wire/action';
import { isIOS } from '@/platform/system/platform';
import { useTapAction } from '@/serverPages/actions/useTapAction';

interface AreaProps extends PropsWithChildren {
  style?: StyleProp<ViewStyle>;
}

type Touchable = ComponentType<
  AreaProps & { accessibilityRole?: 'button'; 'aria-label'?: string; onPress?: () => void }
>;

interface Props extends AreaProps {
  action?: Action | null;
  /** The name for screen readers, if the content doesn't say what the area is for. */
  label?: string;
  /** The component that handles the presses. */
  Touchable?: Touchable;
}

/**
 * Runs its action when tapped. Most parts of most cards have no action. These become plain views
 * without an action handler, and a tap on them goes to the area around them.
 */
export function ActionArea({ action, label, Touchable = Pressable, ...area }: Props) {
  return action ? (
    <TappableArea {...area} action={action} label={label} Touchable={Touchable} />
  ) : (
    <View {...area} />
  );
}

function TappableArea({
  action,
  label,
  Touchable,
  ...area
}: AreaProps & { action: Action; label?: string; Touchable: Touchable }) {
  const tap = useTapAction();
  return (
    <Touchable
      accessibilityRole="button"
      aria-label={label}
      {...area}
      onPress={() => tap(action)}
    />
  );
}

const PlatformTouchable = (
  isIOS ? Pressable : TouchableOpacity
) as ComponentType<TouchableOpacityProps>;

/** A tappable part of a card. It dims while it is pressed, except on iOS. */
export function TouchableWrapper(props: TouchableOpacityProps) {
  // TouchableOpacity ignores `role`.
  return <PlatformTouchable accessibilityRole="button" {...props} />;
}

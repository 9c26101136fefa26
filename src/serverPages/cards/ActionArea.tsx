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
  /** Names it to people who don't see it, where its content doesn't. */
  label?: string;
  /** What takes the presses. */
  Touchable?: Touchable;
}

/**
 * Runs its action when tapped. Most parts of most cards have none: they are plain boxes then, without
 * a handler, and leave presses to what the card stands in.
 */
export function ActionArea({ action, label, Touchable = Pressable, ...area }: Props) {
  return action ? (
    <LiveArea {...area} action={action} label={label} Touchable={Touchable} />
  ) : (
    <View {...area} />
  );
}

function LiveArea({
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

/** What cards make tappable: it dims while pressed, except on iOS, where nothing shows a press. */
export function TouchableWrapper(props: TouchableOpacityProps) {
  // The toolkit drops a `role` here.
  return <PlatformTouchable accessibilityRole="button" {...props} />;
}

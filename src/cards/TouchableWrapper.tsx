import type { ComponentType } from 'react';
import { Pressable, TouchableOpacity, type TouchableOpacityProps } from 'react-native';
import { isIOS } from '@/platform/system/platform';

const Touchable = (isIOS ? Pressable : TouchableOpacity) as ComponentType<TouchableOpacityProps>;

/** What cards make tappable: it dims while pressed, except on iOS, where nothing shows a press. */
export function TouchableWrapper({ disabled = false, ...props }: TouchableOpacityProps) {
  return <Touchable role={disabled ? undefined : 'button'} {...props} disabled={disabled} />;
}

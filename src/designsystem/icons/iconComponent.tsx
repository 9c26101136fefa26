/*
 * Makes components that draw one fixed icon and pass size, colour and style on to `Icon`.
 */
import type { IconName, LocalIconName } from '@/assets/icons/iconNames';
import { Icon, type IconProps } from './Icon';

export function iconComponent(name: IconName | LocalIconName) {
  return function NamedIcon(props: IconProps) {
    // `name` follows the spread, so a caller's props cannot replace it.
    return <Icon {...props} name={name} />;
  };
}

import { Icon, type IconProps } from './Icon';

import type { IconName, LocalIconName } from '@/assets/icons/iconNames';

export function iconComponent(name: IconName | LocalIconName) {
  return function NamedIcon(props: IconProps) {
    return <Icon {...props} name={name} />;
  };
}

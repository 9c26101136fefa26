import { ownEntry } from '@/platform/json/ownEntry';
import { iconComponent } from './iconComponent';
import { IconNameArray } from './IconNameArray';

const components = Object.fromEntries(IconNameArray.map((name) => [name, iconComponent(name)]));

/** The drawing registered under exactly that name, if there is one. */
export function getIconComponent(name?: string) {
  return name === undefined ? undefined : ownEntry(components, name);
}

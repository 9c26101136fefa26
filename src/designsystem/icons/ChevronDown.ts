/*
 * Provides the `ChevronDown` drawing as a component without a `name` prop.
 */
import { iconComponent } from './iconComponent';

export const ChevronDown = iconComponent('ChevronDown');

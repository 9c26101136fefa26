/*
 * Provides the `NavBackIcon` drawing as a component without a `name` prop.
 */
import { iconComponent } from './iconComponent';

export const NavBackIcon = iconComponent('NavBackIcon');

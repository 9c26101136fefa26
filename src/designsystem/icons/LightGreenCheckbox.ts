/*
 * Provides the `LightGreenCheckbox` drawing as a component without a `name` prop.
 */
import { iconComponent } from './iconComponent';

export const LightGreenCheckbox = iconComponent('LightGreenCheckbox');

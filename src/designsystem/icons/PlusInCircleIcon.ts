/*
 * Provides the `PlusInCircleIcon` drawing as a component without a `name` prop.
 */
import { iconComponent } from './iconComponent';

export const PlusInCircleIcon = iconComponent('PlusInCircleIcon');

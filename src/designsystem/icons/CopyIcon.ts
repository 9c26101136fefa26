/*
 * Provides the `CopyIcon` drawing as a component without a `name` prop.
 */
import { iconComponent } from './iconComponent';

export const CopyIcon = iconComponent('CopyIcon');

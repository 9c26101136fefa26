/*
 * Fixes the name `CheckboxGreen`, so callers pass only size, colour and style.
 */
import { iconComponent } from './iconComponent';

export const CheckboxGreen = iconComponent('CheckboxGreen');

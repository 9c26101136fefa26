import type { ButtonListData } from './ButtonListData';
import type { ImageValue } from './ImageValue';

/** A message with buttons. */
export interface DialogData extends ButtonListData {
  icon?: ImageValue;
  title?: { text?: string };
  description?: { text?: string };
}

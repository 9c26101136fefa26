import type { CardBodyRow } from './card';
import type { ServerTextStyle } from './style';
import type {
  ButtonValue,
  ContainerImageValue,
  ImageValue,
  RenderableComponent,
  RichTextValue,
  TagValue,
} from './value';

/** One choice of a field that offers several. */
export interface DropdownOption {
  /** "PLAIN_TEXT", "IMAGE", "RANGE" or "PLAIN_TEXT_RADIO". */
  type?: string;
  /** What choosing it gives. */
  id?: string;
  title?: string;
  titleStyle?: ServerTextStyle;
  subtitle?: RenderableComponent<RichTextValue>;
  image?: ImageValue | ContainerImageValue;
  disabled?: boolean;
  /** Stands in place of the choice's mark while it is disabled. */
  disabledIcon?: ImageValue;
  tagValue?: TagValue;
  actionButton?: RenderableComponent<ButtonValue>;
  body?: CardBodyRow[];
  /** A press anywhere in its row chooses it. */
  fullWidthPress?: boolean;
}

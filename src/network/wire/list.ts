import { sameText } from '@/platform/text/sameText';
import type { Action } from './action';
import type { PrimitiveCard } from './card';
import type { SubmitButtonData } from './form';
import type { ServerTextStyle, ServerViewStyle } from './style';
import type { ButtonValue, ImageValue, RenderableComponent, RichTextValue } from './value';

type CardItem = RenderableComponent<PrimitiveCard>;

/** The bank accounts that can be linked. */
export interface LinkUPIAccountsData {
  sections?: CardSection[];
  /** Stays below the page while the page scrolls. */
  continueButton?: SubmitButtonData;
}

/** Cards with a title, or one card that says why there are none. */
export interface CardSection {
  title?: { text?: string; style?: ServerTextStyle };
  list?: CardItem[];
  failCard?: RenderableComponent<
    Omit<PrimitiveCard, 'title'> & { title?: RichTextValue; actionIcon?: ImageValue }
  >;
}

/** Cards in groups. The app requests more of them when the user reaches the end. */
export interface GroupListWidgetData {
  items?: GroupListEntry[];
  orientation?: PrimitiveCard['orientation'];
  paginationContext?: PaginationContext;
  failCard?: {
    value?: {
      title?: PrimitiveCard['title'];
      subtitle?: PrimitiveCard['description'];
      icon?: ImageValue;
      style?: ServerViewStyle;
    };
  };
}

export interface GroupListEntry {
  id?: string;
  /** `null` if this is the header of a group. */
  parentId?: string | null;
  renderableComponent?: CardItem;
}

export interface PaginationContext {
  /** Requests the next part of the list. */
  paginationAction?: Action;
}

/** The answer with the next part of a list. */
export interface PaginationAnswer {
  data?: GroupListEntry[];
  updatedPaginationContext?: PaginationContext;
}

/** A list with names on the left and values on the right. */
export interface KeyValueWidgetData {
  title?: { text?: string };
  keyValuePairs?: KeyValuePair[];
  submitButton?: SubmitButtonData;
}

export interface KeyValuePair {
  richTextKey?: RichTextValue;
  richTextValue?: RichTextValue;
}

export interface TextListWidgetData {
  textListComponent?: { value?: { textList?: string[] } };
  button?: RenderableComponent<ButtonValue>;
}

export interface TableWidgetData {
  title?: { text?: string };
  tableData?: TableData;
}

export interface TableData {
  rows?: TableCell[][];
  /** A frame around the table. */
  border?: boolean;
  columnsData?: {
    columns?: { header?: string; style?: ServerTextStyle }[];
    /** The style of all header cells. */
    style?: ServerViewStyle;
  };
}

export interface TableCell {
  /** A `RowCellType`. */
  cellType?: string;
  /** A text. For "RICH_TEXT", it has a title and a subtitle. */
  value?: RichTextValue & { title?: RichTextValue; subTitle?: RichTextValue };
  style?: ServerViewStyle;
}

/** The app draws only TEXT and RICH_TEXT. */
export const RowCellType = sameText('TEXT', 'DATE', 'NUMBER', 'RICH_TEXT');
export type RowCellType = keyof typeof RowCellType;

export interface MarkdownWidgetData {
  text?: string;
}

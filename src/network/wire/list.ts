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
  /** Stands below the page. */
  continueButton?: SubmitButtonData;
}

/** Cards under a title, or one card that says why there are none. */
export interface CardSection {
  title?: { text?: string; style?: ServerTextStyle };
  list?: CardItem[];
  failCard?: RenderableComponent<
    Omit<PrimitiveCard, 'title'> & { title?: RichTextValue; actionIcon?: ImageValue }
  >;
}

/** Cards in groups; the server sends more of them as the user reaches the end. */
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
  /** `null` for the head of a group. */
  parentId?: string | null;
  renderableComponent?: CardItem;
}

export interface PaginationContext {
  /** Brings the next page. */
  paginationAction?: Action;
}

/** What a list reads of the answer that brings its next page. */
export interface PaginationAnswer {
  data?: GroupListEntry[];
  updatedPaginationContext?: PaginationContext;
}

/** Names on the left, values on the right. */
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
    /** Of every header cell. */
    style?: ServerViewStyle;
  };
}

export interface TableCell {
  /** A `RowCellType`. */
  cellType?: string;
  /** A text, or for "RICH_TEXT" a title over a subtitle. */
  value?: RichTextValue & { title?: RichTextValue; subTitle?: RichTextValue };
  style?: ServerViewStyle;
}

/** Only texts and rich texts are drawn. */
export const RowCellType = sameText('TEXT', 'DATE', 'NUMBER', 'RICH_TEXT');
export type RowCellType = keyof typeof RowCellType;

export interface MarkdownWidgetData {
  text?: string;
}

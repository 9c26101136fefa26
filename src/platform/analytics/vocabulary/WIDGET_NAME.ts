/** Position of a tapped control, sent as `wn` and as the prefix of `iid`. */
export const WIDGET_NAME = {
  BODY_WIDGET: 'Body_Widget',
  BOTTOMSHEET_WIDGET: 'Bottomsheet_Widget',
  HEAD_WIDGET: 'Head_Widget',
  Footer_Widget: 'Footer_Widget',
  DEV_WIDGET: 'DEV_WIDGET',
  TAB_WIDGET: 'TAB_WIDGET',
} as const;

export type WIDGET_NAME = (typeof WIDGET_NAME)[keyof typeof WIDGET_NAME];

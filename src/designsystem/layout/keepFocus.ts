/** Props for an area that can be pressed while a text field keeps the focus. Phones need none. */
export const keepFocus = {};

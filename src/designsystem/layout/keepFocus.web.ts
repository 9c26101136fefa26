/** In a browser, a press would take the focus from the text field. */
export const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() };

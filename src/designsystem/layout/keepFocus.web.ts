/** In a browser a press takes the focus from the field that has it. */
export const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() };

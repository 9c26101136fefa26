/** For an area whose presses leave the focus where it is, as on phones they do by themselves. */
export const keepFocus = {};

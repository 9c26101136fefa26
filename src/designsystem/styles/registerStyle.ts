/** Only browsers gain from registered styles: see registerStyle.web. */
export function registerStyle<Style extends object>(style: Style): Style {
  return style;
}

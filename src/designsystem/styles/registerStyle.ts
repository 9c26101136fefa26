/** Only a browser gains by it: see registerStyle.web. */
export function registerStyle<Style extends object>(style: Style): Style {
  return style;
}

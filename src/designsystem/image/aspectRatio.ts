/** Width by height of a ratio such as "16:9"; nothing for an empty text. */
export function getAspectRatio(ratio: string): number | undefined {
  const [width = '', height = ''] = ratio.split(':');
  return ratio === '' ? undefined : parseFloat(width) / parseFloat(height);
}

/** Height of a picture that is to be `width` wide. */
export function getImageHeight(width: number, ratio: number): number {
  return Math.round(width / ratio);
}

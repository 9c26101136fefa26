/** Divides width by height of a ratio such as "16:9". Returns `undefined` for an empty text. */
export function getAspectRatio(ratio: string): number | undefined {
  const [width = '', height = ''] = ratio.split(':');
  return ratio === '' ? undefined : parseFloat(width) / parseFloat(height);
}

/** The height of a picture that is drawn `width` wide. */
export function getImageHeight(width: number, ratio: number): number {
  return Math.round(width / ratio);
}

import { tesselColors } from '../tokens/tesselColors';

/** The colours of letter avatars. */
export const tesselColorsObjArray = [
  tesselColors.secondary_shades,
  tesselColors.pink,
  tesselColors.orange,
  tesselColors.warning,
  tesselColors.primary_shades,
  tesselColors.success,
  tesselColors.blue,
  tesselColors.purple,
  tesselColors.gray,
] as const;

/** A name's colour: always the same one, whoever draws it. */
export function getColorByHashing(name: string): (typeof tesselColorsObjArray)[number] {
  let sum = 0;
  for (let unit = 0; unit < name.length; unit += 1) {
    sum += name.charCodeAt(unit);
  }
  return tesselColorsObjArray[sum % tesselColorsObjArray.length] ?? tesselColors.secondary_shades;
}

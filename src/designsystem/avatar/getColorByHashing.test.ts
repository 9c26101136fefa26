import { tesselColors } from '../tokens/tesselColors';
import { getColorByHashing } from './getColorByHashing';

test.each([
  ['', tesselColors.secondary_shades],
  ['A', tesselColors.orange],
  ['AB', tesselColors.success],
  // Both halves of the pair count: 0xd83d + 0xde00.
  ['😀', tesselColors.primary_shades],
])('%p has its colour', (name, shades) => {
  expect(getColorByHashing(name)).toBe(shades);
});

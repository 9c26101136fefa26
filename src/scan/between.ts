import { Extrapolation, interpolate } from 'react-native-reanimated';

/** A value that changes while a page is scrolled along part of its way, and stays at its ends. */
export function between(offset: number, way: [number, number], values: [number, number]): number {
  'worklet';
  return interpolate(offset, way, values, Extrapolation.CLAMP);
}

/*
 * Gives each kind of message the same floating box, 16 from the sides and bottom of its parent,
 * with only the background differing. The `Record` type makes a kind without a style a compile
 * error.
 */
import { StyleSheet, type ViewStyle } from 'react-native';
import { tesselPalette } from '../tokens/tesselPalette';
import type { ToastType } from './ToastType';

const box: ViewStyle = {
  position: 'absolute',
  bottom: 16,
  left: 16,
  right: 16,
  zIndex: 10,
  flexDirection: 'row',
  alignItems: 'center',
  padding: 16,
  borderRadius: 8,
};

export const tesselSnackbarStyles: Record<ToastType, ViewStyle> = StyleSheet.create({
  INFO: { ...box, backgroundColor: tesselPalette.color_gray_900 },
  SUCCESS: { ...box, backgroundColor: tesselPalette.color_success_500 },
  ERROR: { ...box, backgroundColor: tesselPalette.color_error_500 },
  WARNING: { ...box, backgroundColor: tesselPalette.color_warning_500 },
});

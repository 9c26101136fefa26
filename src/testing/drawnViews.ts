import { screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

interface DrawnView {
  style: Record<string, unknown>;
  [prop: string]: unknown;
}

/**
 * The props of all native views of one type on the screen. The styles of each view are merged into
 * one.
 */
export function drawnViews(type: string): DrawnView[] {
  return screen.container
    .queryAll((view) => view.type === type)
    .map(({ props }) => ({ ...props, style: StyleSheet.flatten(props.style) ?? {} }));
}

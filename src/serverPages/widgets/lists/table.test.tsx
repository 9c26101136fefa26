/*
 * Draws `TableWidget` and reads the text, the share of the width and the borders back from each
 * drawn cell.
 */
import { render, screen, within } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import type { TableCell } from '@/network/wire/list';
import { TableWidget } from './TableWidget';

const text = (value: string): TableCell => ({ cellType: 'TEXT', value: { text: value } });

test('cells share the width of their row, and cells of an unknown type are left out', async () => {
  const rows: TableCell[][] = [
    [{ cellType: 'DATE', value: { text: 'Today' } }, text('June')],
    [
      text('May'),
      { cellType: 'NUMBER' },
      { cellType: 'RICH_TEXT', value: { subTitle: { text: 'Paid' } } },
    ],
  ];
  await render(<TableWidget widgetData={{ tableData: { rows } }} />);
  const cells = screen.container
    .queryAll(({ props }) => props.role === 'cell')
    .map((cell) => {
      // A style may be a nested array, so it is flattened before single values are read.
      const { flex, borderLeftWidth, borderBottomWidth } = StyleSheet.flatten(cell.props.style);
      const [shown] = within(cell).getAllByText(/./);
      return [shown?.props.children, flex, borderLeftWidth, borderBottomWidth];
    });
  // Cells come in the order of the tree, row by row. 'June' has a left border although the cell
  // before it is left out, and the last row has no bottom border.
  expect(cells).toEqual([
    ['June', 1, 1, 1],
    ['May', 1, undefined, undefined],
    ['Paid', 1, 1, undefined],
  ]);
});

test('without data the table is empty', async () => {
  await render(<TableWidget widgetData={{}} />);
  expect(screen.queryAllByText(/./)).toHaveLength(0);
});

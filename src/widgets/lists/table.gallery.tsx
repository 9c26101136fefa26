import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { TableCell, TableWidgetData } from '@/network/wire/list';
import { TableWidget } from './TableWidget';

const text = (value: string): TableCell => ({ cellType: 'TEXT', value: { text: value } });
const lines = (title?: string, subTitle?: string): TableCell => ({
  cellType: 'RICH_TEXT',
  value: { title: title ? { text: title } : undefined, subTitle: { text: subTitle } },
});

const table = (name: string, record: TableWidgetData): GalleryEntry => ({
  name,
  record,
  draw: () => <TableWidget widgetData={record} />,
});

export const gallery: GalleryEntry[] = [
  table('Table in a frame', {
    title: { text: 'What you have paid' },
    tableData: {
      border: true,
      columnsData: { columns: [{ header: 'Month' }, { header: 'Paid' }, { header: 'Left' }] },
      rows: [
        [text('June'), lines('₹500', 'In two parts'), text('₹1,500')],
        [text('May'), lines(undefined, 'Nothing due'), text('₹2,000')],
      ],
    },
  }),
  table('Table whose second column is of an unknown kind in one row', {
    tableData: {
      columnsData: { columns: [{ header: 'Bank' }, { header: 'Branch' }, { header: 'IFSC' }] },
      rows: [
        [text('HDFC'), text('Mumbai'), text('HDFC0000001')],
        [text('State Bank'), { cellType: 'NUMBER' }, text('SBIN0000001')],
      ],
    },
  }),
  table('Table without a head', { tableData: { border: true, rows: [[text('June')]] } }),
];

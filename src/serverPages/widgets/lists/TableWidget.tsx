/*
 * Draws a table out of flex views: a header row, then one row for each list of cells. No column is
 * measured. The cells of a row share its width equally, so the columns line up when the rows have
 * equally many cells. Each cell draws only the lines below and before itself, so two neighbours
 * don't both draw the line between them. Styles from the server come last in each cell and win
 * over the defaults.
 */
import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { TesselTextView, TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import {
  RowCellType,
  type TableCell,
  type TableData,
  type TableWidgetData,
} from '@/network/wire/list';
import type { RichTextValue } from '@/network/wire/value';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { usePlatformSafeArea } from '@/platform/system/insets';

/** A table with a title above it. */
export function TableWidget({ widgetData: { title, tableData } }: WidgetProps<TableWidgetData>) {
  return (
    <View>
      {title ? (
        <TextView variant={TypographyVariant.Body1} weight={FontWeight.Medium}>
          {title.text}
        </TextView>
      ) : null}
      <Table {...tableData} />
    </View>
  );
}

function Table({ rows, border, columnsData }: TableData) {
  const { insets } = usePlatformSafeArea();
  // Kept in a variable, because `isLast` needs the length of the same list that is mapped.
  const shownRows = listOf(rows);
  // `overflow: 'hidden'` cuts the backgrounds of the cells off at the rounded corners of the
  // frame.
  return (
    <View
      role="table"
      style={[styles.table, border && styles.frame, { marginBottom: insets.bottom }]}
    >
      <RowHeader {...columnsData} />
      {shownRows.map((cells, index) => (
        <Row key={index} cells={cells} isLast={index === shownRows.length - 1} />
      ))}
    </View>
  );
}

/**
 * The one `style` applies to each header cell, whereas the style of the text comes from its own
 * column.
 */
function RowHeader({ columns, style }: NonNullable<TableData['columnsData']>) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  return (
    <View role="row" style={styles.row}>
      {listOf(columns).map((column, index) => (
        <View
          key={index}
          role="columnheader"
          style={[
            styles.cell,
            styles.header,
            styles.lineBelow,
            index > 0 && styles.lineBefore,
            formatViewStylesForUI(style),
          ]}
        >
          <TesselTextView
            variant={TypographyVariant.Body2}
            style={formatTextStylesForUI(column.style)}
          >
            {column.header}
          </TesselTextView>
        </View>
      ))}
    </View>
  );
}

/**
 * The last row has no line below it, which would otherwise lie right next to the bottom of the
 * frame.
 */
function Row({ cells, isLast }: { cells: TableCell[]; isLast: boolean }) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View role="row" style={styles.row}>
      {listOf(cells).map(({ cellType, value, style }, index) =>
        // Cells of unknown types are left out, and the other cells of the row share the width.
        drawnTypes.has(cellType) ? (
          <View
            key={index}
            role="cell"
            style={[
              styles.cell,
              !isLast && styles.lineBelow,
              index > 0 && styles.lineBefore,
              formatViewStylesForUI(style),
            ]}
          >
            {cellType === RowCellType.TEXT ? (
              <CellText value={value} />
            ) : (
              <>
                <CellText value={value?.title} />
                <CellText value={value?.subTitle} />
              </>
            )}
          </View>
        ) : null,
      )}
    </View>
  );
}

/**
 * A type that is added here is drawn with a title and a subtitle, unless `Row` gets a branch for
 * it.
 */
const drawnTypes: ReadonlySet<string | undefined> = new Set([
  RowCellType.TEXT,
  RowCellType.RICH_TEXT,
]);

function CellText({ value }: { value?: RichTextValue }) {
  return <TesselRichTextView richTextValue={value} variant={TypographyVariant.Body2} />;
}

const line = { color: tesselPalette.color_gray_200, width: 1 };

/**
 * `flex: 1` and `minWidth: 0` make the widths independent of the texts: three cells in a row 300
 * wide get 100 each. The border color in `cell` shows only where one of the line styles adds a
 * width.
 */
const styles = StyleSheet.create({
  table: { overflow: 'hidden' },
  frame: { borderWidth: line.width, borderColor: line.color, borderRadius: 8 },
  row: { flexDirection: 'row' },
  cell: { flex: 1, minWidth: 0, justifyContent: 'center', padding: 8, borderColor: line.color },
  header: { backgroundColor: tesselPalette.color_gray_100 },
  lineBelow: { borderBottomWidth: line.width },
  lineBefore: { borderLeftWidth: line.width },
});

/**
 * Builds the SQL text for new tables, columns and indexes, but runs none of it. Names are put
 * between double quotes unchanged, so they must not contain one.
 */
type SqlType = 'text' | 'real' | 'integer';

/** Statements that make a table with its indexes. No column refuses null. */
export function createTable(
  name: string,
  columns: Readonly<Record<string, string>>,
  indexed: readonly string[],
): string[] {
  const definitions = Object.entries(columns).map(([column, type]) => `"${column}" ${type}`);
  return [
    `CREATE TABLE "${name}" (${['"id" text PRIMARY KEY', ...definitions].join(', ')})`,
    ...indexed.map((column) => createIndex(name, column)),
  ];
}

export function addColumn(table: string, column: string, type: SqlType): string {
  return `ALTER TABLE "${table}" ADD COLUMN "${column}" ${type}`;
}

/**
 * `createIndex('Page', 'url')` names the index `Page_url`, so a second call for the same column
 * would clash.
 */
export function createIndex(table: string, column: string): string {
  return `CREATE INDEX "${table}_${column}" ON "${table}" ("${column}")`;
}

/** Runs one statement on an open SQLite file. Each row is the list of its values. */
export type RunSql = (statement: string, values?: readonly unknown[]) => Promise<unknown[][]>;

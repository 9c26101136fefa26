/*
 * Brings the tables of an SQLite file to the layout this code expects, with the file's
 * `user_version` as the record of how far it has come. A new file gets the current layout at once,
 * an older one only the steps it lacks.
 */
import { is } from 'drizzle-orm';
import { getTableConfig, SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { RunSql } from '../sqlite/RunSql';
import { createTable } from './layoutStatements';
import { tables } from './tables';
import { upgradeSteps } from './upgradeSteps';

const VERSION = 10;

export async function isUpToDate(run: RunSql): Promise<boolean> {
  return (await versionOf(run)) === VERSION;
}

/** Creates the tables in a new file, and takes an older one through the steps that it lacks. */
export async function bringUpToDate(run: RunSql): Promise<void> {
  const version = await versionOf(run);
  if (version === VERSION) {
    return;
  }
  if (version < 0 || version > VERSION) {
    throw new Error(`The database has version ${version}, this app knows ${VERSION}`);
  }
  for (const statement of version === 0 ? todaysLayout() : stepsFrom(version)) {
    await run(statement);
  }
  // Written last: if a statement rejects, the file keeps its old number and doesn't pass as up to
  // date.
  await run(`PRAGMA user_version = ${VERSION}`);
}

async function versionOf(run: RunSql): Promise<number> {
  return Number((await run('PRAGMA user_version'))[0]?.[0]);
}

/**
 * From version 8, a step with `to` 8 is left out and one with `to` 9 runs.
 */
function stepsFrom(version: number): string[] {
  return upgradeSteps.filter(({ to }) => to > version).flatMap(({ statements }) => statements);
}

function todaysLayout(): string[] {
  return tables.flatMap((table) => {
    const { name, columns, indexes } = getTableConfig(table);
    // The primary column is left out because `createTable` adds `id` itself.
    const types = columns
      .filter(({ primary }) => !primary)
      .map((column) => [column.name, column.getSQLType()] as const);
    const indexed = indexes
      .flatMap(({ config }) => config.columns)
      .flatMap((column) => (is(column, SQLiteColumn) ? column.name : []));
    return createTable(name, Object.fromEntries(types), indexed);
  });
}

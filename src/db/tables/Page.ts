import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import type { PageResponse } from '@/network/wire/PageResponse';
import { PageSchemaConstants as Column } from '../columns/PageSchemaConstants';
import {
  indexesOn,
  json,
  requiredFlag,
  requiredJson,
  requiredNumber,
  requiredText,
  rowId,
} from '../schema/columnTypes';

/** Server pages as they were last fetched. */
export const Page = sqliteTable(
  'page',
  {
    id: rowId(),
    updatedAt: requiredNumber(Column.UpdatedAt),
    /** The path without its query. */
    url: requiredText(Column.URL),
    requestContext: json<Record<string, unknown>>(Column.RequestContext),
    queryParams: text(Column.QueryParams),
    /** Milliseconds, as the page gave them. */
    softTtl: real(Column.SoftTTL),
    hardTtl: real(Column.HardTTL),
    backTtl: real(Column.BackTTL),
    data: requiredJson<PageResponse>(Column.Data),
    dirty: requiredFlag(Column.Dirty),
  },
  (table) => indexesOn(table.url),
);

import { eq } from 'drizzle-orm';
import { database } from '@/db/database';
import { Page } from '@/db/tables';
import type { PageCacheEntry } from './pageCache';

export type PageRow = typeof Page.$inferSelect;

/**
 * The copies of pages in the database. Import this module dynamically, when it is first needed,
 * because it also loads the query library.
 */
export const PageRepository = {
  readFromDB(path: string): Promise<PageRow[]> {
    return database.read((db) => db.select().from(Page).where(eq(Page.url, path)));
  },

  getAllPagesData(): Promise<PageRow[]> {
    return database.read((db) => db.select().from(Page));
  },

  writePageToDB(entry: PageCacheEntry, path: string): Promise<void> {
    const row = {
      ...entry,
      url: path,
      requestContext: entry.requestContext ?? null,
      queryParams: entry.queryParams ?? null,
    };
    return database.write(async (db) => {
      const [held] = await db.select({ id: Page.id }).from(Page).where(eq(Page.url, path)).limit(1);
      await (held
        ? db.update(Page).set(row).where(eq(Page.id, held.id))
        : db.insert(Page).values(row));
    });
  },

  invalidatePage(path: string): Promise<void> {
    return database.write(async (db) => {
      await db.delete(Page).where(eq(Page.url, path));
    });
  },

  resetDB(): Promise<void> {
    return database.write(async (db) => {
      await db.delete(Page);
    });
  },
};

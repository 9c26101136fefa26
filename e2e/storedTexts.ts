import type { Page } from '@playwright/test';
import { answerTo } from './page.ts';

/** Waits for the next login, and gives the session that it brings. */
export async function nextSession(page: Page): Promise<Record<string, string>> {
  const login = await answerTo(page, 'KVLOGIN__LOGIN');
  return ((await login.json()) as { SESSION: Record<string, string> }).SESSION;
}

/**
 * Everything that the browser keeps for the app (values, databases and files) as text, by its
 * place.
 */
export function storedTexts(page: Page): Promise<Record<string, string>> {
  return page.evaluate(async () => {
    const values = [localStorage, sessionStorage].flatMap((storage) => Object.entries(storage));
    const found = Object.fromEntries(values) as Record<string, string>;
    await readFolder(await navigator.storage.getDirectory());
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name));
      for (const store of database.objectStoreNames) {
        const records = database.transaction(store).objectStore(store).getAll();
        found[`${name}/${store}`] = (await done(records)).map(textOf).join('\n');
      }
      database.close();
    }
    return found;

    async function readFolder(folder: FileSystemDirectoryHandle) {
      for await (const entry of folder.values()) {
        if (entry instanceof FileSystemFileHandle) {
          found[entry.name] = await readFile(entry);
        } else if (entry instanceof FileSystemDirectoryHandle) {
          await readFolder(entry);
        }
      }
    }

    /** Reading fails while the app writes to the file, and is then repeated. */
    async function readFile(entry: FileSystemFileHandle): Promise<string> {
      const file = await entry.getFile();
      return file.arrayBuffer().then(textOf, () => readFile(entry));
    }

    function done<Result>(request: IDBRequest<Result>): Promise<Result> {
      return new Promise((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error ?? new Error('Unreadable'));
      });
    }

    function textOf(value: unknown): string {
      if (value instanceof ArrayBuffer || ArrayBuffer.isView(value)) {
        return new TextDecoder().decode(value);
      }
      return typeof value === 'object' && value !== null
        ? Object.values(value).map(textOf).join('\n')
        : String(value);
    }
  });
}

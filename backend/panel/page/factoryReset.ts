const RELEASE_ATTEMPTS = 40;
const RELEASE_WAIT = 50;

/** Empties every store of this origin: what the phone and the app keep. The app must not run. */
export async function eraseStores(): Promise<void> {
  localStorage.clear();
  for (const { name } of await indexedDB.databases()) {
    if (name) {
      indexedDB.deleteDatabase(name);
    }
  }
  const files = await navigator.storage.getDirectory();
  for await (const name of files.keys()) {
    await removeOnceReleased(files, name);
  }
}

/** A closed app holds on to its database file for a moment. */
async function removeOnceReleased(files: FileSystemDirectoryHandle, name: string): Promise<void> {
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await files.removeEntry(name, { recursive: true });
    } catch (error) {
      if (attempt === RELEASE_ATTEMPTS) {
        throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, RELEASE_WAIT));
    }
  }
}

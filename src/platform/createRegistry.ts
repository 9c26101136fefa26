interface Registry<Entries extends object> {
  register: <Name extends keyof Entries>(name: Name, entry: Entries[Name]) => void;
  find: <Name extends keyof Entries>(name: Name) => Entries[Name] | undefined;
}

/**
 * Creates a table in which upper layers register entries that lower layers look up by name. If a
 * name is registered again, the first entry stays, so that nothing is replaced while it is in use.
 */
export function createRegistry<Entries extends object>(): Registry<Entries> {
  const entries = new Map<keyof Entries, Entries[keyof Entries]>();
  return {
    register: (name, entry) => {
      if (!entries.has(name)) {
        entries.set(name, entry);
      }
    },
    find: <Name extends keyof Entries>(name: Name) =>
      entries.get(name) as Entries[Name] | undefined,
  };
}

interface Registry<Entries extends object> {
  register: <Name extends keyof Entries>(name: Name, entry: Entries[Name]) => void;
  find: <Name extends keyof Entries>(name: Name) => Entries[Name] | undefined;
}

/**
 * Named entries that upper layers hand to lower ones. The first registration of a name stays, so
 * that loading a feature twice, or late, never swaps what already runs.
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

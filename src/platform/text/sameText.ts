type SameText<Name extends string> = { readonly [K in Name]: K };

/** A set of named texts in which each text equals its name. */
export function sameText<Name extends string>(...names: readonly Name[]): SameText<Name> {
  return Object.fromEntries(names.map((name) => [name, name])) as SameText<Name>;
}

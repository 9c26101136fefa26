type SameText<Name extends string> = { readonly [K in Name]: K };

/** Creates constants whose values equal their names: `sameText('A')` gives `{ A: 'A' }`. */
export function sameText<Name extends string>(...names: readonly Name[]): SameText<Name> {
  return Object.fromEntries(names.map((name) => [name, name])) as SameText<Name>;
}

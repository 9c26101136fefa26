/** How many entries a list of suggestions shows. */
export interface SuggestedCountConfig {
  readonly minCount: number;
  readonly maxCount: number;
}

export const SUGGESTED_CONTACTS_COUNT: SuggestedCountConfig = Object.freeze({
  minCount: 1,
  maxCount: 20,
});

export const SUGGESTED_VPAS_COUNT: SuggestedCountConfig = Object.freeze({
  minCount: 7,
  maxCount: 7,
});

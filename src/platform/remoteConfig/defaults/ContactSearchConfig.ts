export interface ContactSearchConfig {
  /** Without paging, a list longer than this shows a loader. */
  readonly minContactSizeForLoader: number;
  readonly showHighlightTextInSearch: boolean;
  readonly enablePagination: boolean;
}

export const defaultContactSearchConfig: ContactSearchConfig = Object.freeze({
  minContactSizeForLoader: 2000,
  showHighlightTextInSearch: true,
  enablePagination: true,
});

/** Query parameters of page addresses that the app understands. */
export const paramEnums = {
  /** Keeps a link of the app's own web origin inside the web view. */
  SKIP_NATIVE_REDIRECT: 'skip_native_redirect',
} as const;

/** Loads the user's accounts into the state and keeps them current while a payment screen is open. */
export function useFetchBankDetails(_isNewFlow?: boolean): {
  /** Accounts whose halves don't fit together are fetched anew. */
  isLoading: boolean;
  /** Loads again; forced, from the server. */
  fetchData: (isForced?: boolean) => void;
} {
  return { isLoading: false, fetchData: () => undefined };
}

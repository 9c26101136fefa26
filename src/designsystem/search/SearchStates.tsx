export const NO_RESULT_FOUND = 'No result found';
export const NO_BANK_FOUND = 'No bank found, Please search again with correct name.';

/** Before anything is typed. */
export function EmptyComponent(_props: { title: string }) {
  return null;
}

export function SearchLoading() {
  return null;
}

export function NoResult(_props: { title: string }) {
  return null;
}

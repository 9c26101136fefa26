/** The tab shown last, from the state of the tab navigator, whose keys begin with the tab's name. */
export function getTabNameFromHistory(state?: {
  history?: readonly unknown[];
}): string | undefined {
  if (!state?.history) {
    return '';
  }
  const last = state.history.at(-1) as { key?: string } | undefined;
  return last?.key?.split('-')[0];
}

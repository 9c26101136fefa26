import { RefreshControl } from 'react-native';

export interface PullToRefreshProps {
  enabled?: boolean;
  /** Whether the spinner is shown and turns. */
  refreshing: boolean;
  onRefresh?: () => void;
}

/** Meant for the `refreshControl` of a list, which adds further props to it. */
export function PullToRefresh(props: PullToRefreshProps) {
  return <RefreshControl tintColor="black" {...props} />;
}

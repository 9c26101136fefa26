import { RefreshControl } from 'react-native';

export interface PullToRefreshProps {
  enabled?: boolean;
  /** The spinner turns. */
  refreshing: boolean;
  onRefresh?: () => void;
}

/** For the `refreshControl` of a list, which adds properties of its own. */
export function PullToRefresh(props: PullToRefreshProps) {
  return <RefreshControl tintColor="black" {...props} />;
}

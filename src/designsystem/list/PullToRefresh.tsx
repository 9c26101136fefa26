import { RefreshControl } from 'react-native';
import type { PullToRefreshProps } from './PullToRefreshProps';

/** For the `refreshControl` of a list, which adds properties of its own. */
export function PullToRefresh(props: PullToRefreshProps) {
  return <RefreshControl tintColor="black" {...props} />;
}

export interface PullToRefreshProps {
  enabled?: boolean;
  /** The spinner turns. */
  refreshing: boolean;
  onRefresh?: () => void;
}

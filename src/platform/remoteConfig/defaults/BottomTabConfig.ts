/*
 * Describes the bottom tab bar as plain data: the tab to start on and an ordered list of tabs with
 * their start addresses and optional marks. The built-in bar has five tabs.
 */
import { deepFreeze } from './deepFreeze';

export interface BottomTabItem {
  readonly name: string;
  /** Key of a local icon. */
  readonly icon: string;
  readonly initialUrl: string;
  /** Further initial parameters of the tab's route. */
  readonly params?: Readonly<Record<string, unknown>>;
  readonly showBadge?: boolean;
  readonly badgeText?: string;
  readonly showNewTag?: boolean;
  /** The tab is hidden for a mocked user. */
  readonly performMockAndPlatformCheck?: boolean;
}

export interface BottomTabConfig {
  /**
   * Must equal the name of one item. Both are plain strings, so the compiler does not notice when
   * only one of them is renamed; in the defaults both are "UPI".
   */
  readonly initialRouteName: string;
  /** In display order. */
  readonly items: readonly BottomTabItem[];
}

export const DefaultBottomTabConfig: BottomTabConfig = deepFreeze({
  initialRouteName: 'UPI',
  items: [
    { name: 'UPI', icon: 'LogoMark', initialUrl: '/homepage' },
    {
      name: 'card',
      icon: 'BottomCard',
      initialUrl: '/cards/home',
      performMockAndPlatformCheck: true,
    },
    {
      name: 'FD',
      icon: 'Invest',
      initialUrl: '/deposit/home',
      performMockAndPlatformCheck: true,
      showNewTag: true,
    },
    {
      name: 'rewards',
      icon: 'Gift',
      initialUrl: '/kv_rewards/cashback',
      showBadge: true,
      badgeText: '',
    },
    { name: 'history', icon: 'History', initialUrl: '/txn/history_v3' },
  ],
});

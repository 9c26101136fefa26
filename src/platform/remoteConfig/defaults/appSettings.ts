import { staticImage } from '@/platform/assets/staticImage';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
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

/** The pages on which in-app messages may show. */
export interface InappConfig {
  readonly pageUrls: readonly string[];
}

export const DefaultInappConfig: InappConfig = deepFreeze({
  pageUrls: ['/homepage', '/kv_rewards/cashback'],
});

/** Data that a web page can receive. AT and RT are the access token and the refresh token. */
export type InjectedDataKey = 'AT' | 'RT' | 'SIMS_INFO' | 'USER_AGENT' | 'AAPI_BASE_URL';

/** The data that a web page receives, by the page's address. */
export type InjectedDataConfig = Readonly<Record<string, readonly InjectedDataKey[]>>;

export const DEFAULT_INJECTED_DATA_CONFIG: InjectedDataConfig = deepFreeze({
  [WEB_ORIGIN]: ['AT', 'RT', 'SIMS_INFO', 'USER_AGENT', 'AAPI_BASE_URL'],
});

/** The banner of one stage of an update. */
interface InAppUpdateResource {
  readonly icon: string;
  readonly title: string;
  readonly cta: string;
}

export interface InAppUpdateConfig {
  readonly isEnabled: boolean;
  readonly stalenessThresholdDays: number;
  readonly minimumVersion: number;
  readonly resources: {
    readonly available: InAppUpdateResource;
    readonly downloading: InAppUpdateResource;
    readonly downloaded: InAppUpdateResource;
  };
}

export const DefaultInAppUpdateConfig: InAppUpdateConfig = deepFreeze({
  isEnabled: false,
  stalenessThresholdDays: 7,
  minimumVersion: 70,
  resources: {
    available: {
      icon: staticImage('app/in_app_update_available.png'),
      title: 'New version available!',
      cta: 'Update app',
    },
    downloading: {
      icon: staticImage('app/in_app_update_downloading.png'),
      title: 'Downloading new version...',
      cta: '',
    },
    downloaded: {
      icon: staticImage('app/in_app_update_downloaded.png'),
      title: 'Download complete!',
      cta: 'Install app',
    },
  },
});

/** Sync options of over-the-air updates. */
export const DefaultCodepushConfig = deepFreeze({
  checkFrequency: 1,
  installMode: 3,
  minimumBackgroundDuration: 300,
  rollbackRetryOptions: { delayInHours: 2, maxRetryAttempts: 5 },
});

/** Milliseconds. The user has to unlock the app again after leaving it for this long. */
export const BIOMETRIC_REINIT_INTERVAL = 900_000;

/** Whether the page table is loaded into the memory cache at launch. */
export const DefaultPreCacheConfig = true;

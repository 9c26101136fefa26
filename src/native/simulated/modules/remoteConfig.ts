import { now } from '@/platform/chance';
import { localBackendOrigin } from '@/platform/settings/buildSettings';
import { defineModule } from '../defineModule';
import { surroundings } from '../surroundings';

type Settings = Record<string, string>;

const HALF_A_DAY = 12 * 60 * 60 * 1000;

export const firebaseRemoteConfig = defineModule('FirebaseRemoteConfig', {
  kept: {
    /** The activated remote values, which were fetched in this run or an earlier one. */
    active: {} as Settings,
    /**
     * The time of the last successful fetch, or null if the next start must fetch the settings
     * again.
     */
    fetchedAt: null as number | null,
    /** Values that were set by hand. At the next fetch, they replace those of the backend. */
    overrides: {} as Settings,
  },
  run: { defaults: {} as Settings, minimumFetchInterval: HALF_A_DAY },
  calls: (module) => ({
    setDefaults: async (defaults) => module.change({ defaults }),
    setMinimumFetchInterval: async (minimumFetchInterval) =>
      module.change({ minimumFetchInterval }),
    fetchAndActivate: async () => {
      const { fetchedAt, minimumFetchInterval, active: before } = module.state;
      if (fetchedAt !== null && now() - fetchedAt < minimumFetchInterval) {
        return false;
      }
      const active = { ...(await fetchSettings()), ...module.state.overrides };
      module.change({ active, fetchedAt: now() });
      return JSON.stringify(active) !== JSON.stringify(before);
    },
    getAll: async () => ({ ...module.state.defaults, ...module.state.active }),
  }),
});

firebaseRemoteConfig.whenChanged(({ state, before }) => {
  if (state.overrides !== before.overrides && state.fetchedAt !== null) {
    firebaseRemoteConfig.change({ fetchedAt: null });
  }
});

/** Tests have no backend, so only the overrides apply. */
async function fetchSettings(): Promise<Settings> {
  if (surroundings === 'tests') {
    return {};
  }
  const response = await fetch(`${localBackendOrigin()}/dev/remote-config`);
  if (!response.ok) {
    throw new Error(`Remote settings can't be fetched: status ${response.status}`);
  }
  return (await response.json()) as Settings;
}

export const remoteConfigModule = defineModule('RemoteConfigModule', {
  run: { isMLKitEnabled: false },
  calls: (module) => ({
    setMLKitConfigValue: async (isMLKitEnabled) => module.change({ isMLKitEnabled }),
  }),
});

import { now } from '@/platform/chance';
import { localBackendOrigin } from '@/platform/settings/buildSettings';
import { defineModule } from '../defineModule';
import { surroundings } from '../surroundings';

type Settings = Record<string, string>;

const HALF_A_DAY = 12 * 60 * 60 * 1000;

export const firebaseRemoteConfig = defineModule('FirebaseRemoteConfig', {
  kept: {
    /** Remote values in force, fetched in this run or an earlier one. */
    active: {} as Settings,
    /** The last successful fetch; none when the next start must fetch anew. */
    fetchedAt: null as number | null,
    /** Values set by hand, which the next fetch finds in place of the backend's. */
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

/** In tests there is no backend: only the overrides count. */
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

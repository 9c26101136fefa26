import {
  RemoteConfigSlice,
  remoteValue,
  updateConfigStore,
} from '@/platform/remoteConfig/RemoteConfigSlice';
import { holdStore } from '@/platform/storeRef';

/** Sets these remote settings. All others get their built-in values. */
export function holdRemoteSettings(settings: Record<string, unknown> = {}): void {
  const values = Object.entries(settings).map(
    ([key, value]) => [key, remoteValue(JSON.stringify(value))] as const,
  );
  const RemoteConfig = RemoteConfigSlice.reducer(
    undefined,
    updateConfigStore(Object.fromEntries(values)),
  );
  holdStore({ getState: () => ({ RemoteConfig }) } as never);
}

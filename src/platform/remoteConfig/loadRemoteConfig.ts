import { nativeModule } from '@/native/nativeModule';
import type { AnalyticsSink } from '@/platform/analytics/AnalyticsSink';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { errorText } from '@/platform/json/errorText';
import { dispatch } from '@/platform/store/storeRef';
import { applyRemoteSettings } from './applyRemoteSettings';
import { updateConfigStore } from './RemoteConfigSlice';
import { remoteValue, type RemoteValues } from './remoteValue';
import { registeredDefaults } from './settingDefaults';

/** A relaunch within this time of a fetch gets the values that the service already holds. */
const MINIMUM_FETCH_INTERVAL = 300_000;

const service = nativeModule('FirebaseRemoteConfig');

type Publish = (values: RemoteValues) => void;

interface Stage {
  run: (publish: Publish) => Promise<void>;
  failure: { eventName: CLIENT_EVENT_TYPE; msg?: string; sinks: readonly AnalyticsSink[] };
}

const stages: readonly Stage[] = [
  {
    run: async (publish) => {
      await service.setDefaults(registeredDefaults);
      publish(await currentValues());
    },
    failure: {
      eventName: CLIENT_EVENT_TYPE.REMOTE_CONFIG_SET_DEFAULT_FAILED,
      sinks: ['Vurorov', 'Relic'],
    },
  },
  {
    run: () => service.setMinimumFetchInterval(MINIMUM_FETCH_INTERVAL),
    failure: {
      eventName: CLIENT_EVENT_TYPE.REMOTE_CONFIG_SET_CONFIG_FAILED,
      sinks: ['Relic', 'Vurorov'],
    },
  },
  {
    run: async (publish) => {
      await service.fetchAndActivate();
      const values = await currentValues();
      publish(values);
      await applyRemoteSettings(values);
    },
    failure: {
      eventName: CLIENT_EVENT_TYPE.REMOTE_CONFIG_PROVIDER_FAILED,
      msg: 'remoteConfig provider error',
      sinks: ['Vurorov', 'Relic'],
    },
  },
];

/**
 * Publishes first what is known without the network, then what was fetched. A stage that fails is
 * reported and ends the load; readers keep what was published last.
 */
export async function loadRemoteConfig(publishToViews: Publish): Promise<void> {
  const publish: Publish = (values) => {
    publishToViews(values);
    dispatch(updateConfigStore(values));
  };
  for (const { run, failure } of stages) {
    try {
      await run(publish);
    } catch (error) {
      const { eventName, msg, sinks } = failure;
      const params = { ...(msg && { msg }), error: errorText(error) };
      const eventType = CLIENT_EVENT_TYPE.REMOTE_CONFIG_EVENT;
      EventManager.triggerGenericClientEvent({ eventType, eventName, params }, sinks);
      return;
    }
  }
}

async function currentValues(): Promise<RemoteValues> {
  const texts = await service.getAll();
  return Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, remoteValue(text)]));
}

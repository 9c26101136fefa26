import { nativeModule } from '@/native/nativeModule';
import { shutDownNR } from '@/platform/analytics/analyticsServices';
import { EventManager, type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { type CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { setAapiBaseUrl } from '@/platform/storage/apiOrigin';
import { storeTxnLedgerRemoteConfig } from '@/platform/storage/txnLedgerConfig';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { upcalls } from '@/platform/upcalls/upcalls';
import { remoteValue, updateConfigStore, type RemoteValues } from './RemoteConfigSlice';
import { registeredDefaults, RemoteConfigKey } from './settings';

/** Milliseconds. Within this time after a fetch, the service returns the values that it has. */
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
      eventName: 'REMOTE_CONFIG_SET_DEFAULT_FAILED',
      sinks: ['Vurorov', 'Relic'],
    },
  },
  {
    run: () => service.setMinimumFetchInterval(MINIMUM_FETCH_INTERVAL),
    failure: {
      eventName: 'REMOTE_CONFIG_SET_CONFIG_FAILED',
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
      eventName: 'REMOTE_CONFIG_PROVIDER_FAILED',
      msg: 'remoteConfig provider error',
      sinks: ['Vurorov', 'Relic'],
    },
  },
];

/**
 * Publishes the values that are known without the network, and then the fetched ones. A stage that
 * fails is reported and ends the load. The values that were published last then stay in use.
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
      reportEvent('REMOTE_CONFIG_EVENT', eventName, sinks, params);
      return;
    }
  }
}

async function currentValues(): Promise<RemoteValues> {
  const texts = await service.getAll();
  return Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, remoteValue(text)]));
}

/**
 * Applies the settings that have to be passed on, because the code that needs them doesn't read
 * them itself. If the settings of the bottom tabs are invalid, the steps after them are skipped. A
 * native module that fails or never answers stops nothing.
 */
async function applyRemoteSettings(values: RemoteValues): Promise<void> {
  const isOn = (key: string) => values[key]?.asBoolean() ?? false;

  if (isIOS) {
    const handedOver = nativeModule('RemoteConfigModule').setMLKitConfigValue(isOn('ml_kit_ios'));
    await limitWait(handedOver).catch(() => undefined);
  }

  const ledgerSettings = values.transaction_ledger_config?.asString();
  if (ledgerSettings) {
    unawaited(() => storeTxnLedgerRemoteConfig(ledgerSettings));
  }

  if (!isOn(RemoteConfigKey.NEW_RELIC_FEATURE) && (await isMonitoringShutDown())) {
    EventManager.triggerClientEvent({
      type: 'NEW_RELIC_SHUTDOWN',
      params: { msg: 'new relic shutdown from remote config' },
    });
  }

  const tabs = values.bottom_tab_config?.asString();
  if (tabs) {
    upcalls.find('updateBottomTabConfig')?.(JSON.parse(tabs));
  }

  unawaited(() => setAapiBaseUrl(isOn('new_endpoint_enabled')));

  reportEvent('FB_REMOTE_CONFIG', EVENT_TYPE.FB_REMOTE_CONFIG_FETCH, ['Vurorov', 'Relic'], {
    values: JSON.stringify(values),
  });
}

const isMonitoringShutDown = (): Promise<boolean> =>
  limitWait(shutDownNR()).then(
    () => true,
    () => false,
  );

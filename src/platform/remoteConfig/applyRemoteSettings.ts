/*
 * Takes the loaded remote values and pushes them to the native module, storage, analytics and the
 * tab bar. The steps run in order, and the awaited ones hold up those after them. A final
 * analytics event reports the complete set of values.
 */
import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { shutDownNR } from '@/platform/analytics/newRelic';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { unawaited } from '@/platform/async/unawaited';
import { services } from '@/platform/services/services';
import { setAapiBaseUrl } from '@/platform/storage/apiOrigin';
import { storeTxnLedgerRemoteConfig } from '@/platform/storage/txnLedgerConfig';
import { isIOS } from '@/platform/system/platform';
import { RemoteConfigKey } from './RemoteConfigKey';
import type { RemoteValues } from './remoteValue';

/** Puts those settings in force that nobody reads later; one that fails keeps back the rest. */
export async function applyRemoteSettings(values: RemoteValues): Promise<void> {
  // An absent key counts as off.
  const isOn = (key: string) => values[key]?.asBoolean() ?? false;

  if (isIOS) {
    await nativeModule('RemoteConfigModule').setMLKitConfigValue(isOn('ml_kit_ios'));
  }

  const ledgerSettings = values.transaction_ledger_config?.asString();
  if (ledgerSettings) {
    unawaited(() => storeTxnLedgerRemoteConfig(ledgerSettings));
  }

  // Since absent counts as off, New Relic also shuts down when the values lack this key.
  if (!isOn(RemoteConfigKey.NEW_RELIC_FEATURE)) {
    await shutDownNR();
    EventManager.triggerClientEvent({
      type: CLIENT_EVENT_TYPE.NEW_RELIC_SHUTDOWN,
      params: { msg: 'new relic shutdown from remote config' },
    });
  }

  const tabs = values.bottom_tab_config?.asString();
  if (tabs) {
    // The text is parsed only if the service is found; malformed JSON then throws, and the steps
    // below do not run.
    services.find('updateBottomTabConfig')?.(JSON.parse(tabs));
  }

  unawaited(() => setAapiBaseUrl(isOn('new_endpoint_enabled')));

  // Each value's toJSON returns its text, so the event carries pairs such as "ml_kit_ios":"true".
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.FB_REMOTE_CONFIG,
      eventName: EVENT_TYPE.FB_REMOTE_CONFIG_FETCH,
      params: { values: JSON.stringify(values) },
    },
    ['Vurorov', 'Relic'],
  );
}

import { holdStore } from '@/platform/storeRef';
import * as defaults from './defaults';
import { fetchUPILiteConfig } from './fetchUPILiteConfig';
import { fetchWhitelistedUrlsConfig } from './fetchWhitelistedUrlsConfig';
import * as getters from './getters';
import { RemoteConfigSlice, updateConfigStore, remoteValue } from './RemoteConfigSlice';
import { registeredDefaults } from './settings';

/** Makes these texts the current remote settings. */
function setRemoteTexts(texts: Record<string, string>) {
  const values = Object.entries(texts).map(([key, text]) => [key, remoteValue(text)]);
  const state = RemoteConfigSlice.reducer(undefined, updateConfigStore(Object.fromEntries(values)));
  holdStore({ getState: () => ({ RemoteConfig: state }) } as never);
}

test.each([
  ['TRUE', true, 0],
  ['on', true, 0],
  ['1', true, 1],
  ['1e3', false, 1000],
  ['', false, 0],
])('the text %p is read as the flag %p and the number %p', (text, flag, number) => {
  expect(remoteValue(text).asBoolean()).toBe(flag);
  expect(remoteValue(text).asNumber()).toBe(number);
});

test('all getters return the defaults, before the first load and after the defaults are registered', () => {
  const readAll = () => Object.values(getters).map((getter) => getter());
  setRemoteTexts({});
  const beforeLoad = readAll();
  setRemoteTexts(registeredDefaults);
  expect(readAll()).toEqual(beforeLoad);
  expect(beforeLoad).not.toContain(undefined);
});

test.each(['', '{', 'null'])('a JSON setting with the text %p counts as missing', (text) => {
  setRemoteTexts({ network_timeout_config: text, upi_lite_configs: text });
  expect(getters.fetchNetworkTimeoutConfig()).toBe(defaults.DefaultNetworkTimeoutConfig);
  expect(fetchUPILiteConfig()).toBe(defaults.DEFAULT_UPI_LITE_CONFIG);
});

test('the fields that a remote network setting lacks keep their built-in values', () => {
  const remote = {
    networkRetryValue: { retryCount: 2 },
    API_TIMEOUT_BASE_CONFIGS: { PAGE_FETCH_TIMEOUT: 5000, API_CALL_TIMEOUT: null },
    EXCLUDE_TIMEOUT_ACTIONS: 'KVLOGIN__LOGIN',
  };
  setRemoteTexts({ network_timeout_config: JSON.stringify(remote) });
  expect(getters.fetchNetworkTimeoutConfig()).toEqual({
    ...defaults.DefaultNetworkTimeoutConfig,
    networkRetryValue: { retryEnabled: true, retryCount: 2 },
    API_TIMEOUT_BASE_CONFIGS: {
      PAGE_FETCH_TIMEOUT: 5000,
      API_CALL_TIMEOUT: 15_000,
      USER_STATE_TIMEOUT: 15_000,
    },
  });
});

test('remote values win over the built-in ones', () => {
  setRemoteTexts({
    axis_unsecured_txn_cashback: '{"enabled":false}',
    enable_trace_routing: 'true',
    kavora_website_base_url: 'https://new.example',
    report_scan_problem_interval: '5',
  });
  expect(getters.fetchAxisCashbackEligibilityConfig()).toEqual({ enabled: false });
  expect(getters.enableTraceRouting()).toBe(true);
  expect(getters.fetchWebsiteBaseUrl()).toBe('https://new.example');
  expect(getters.reportScanInterval()).toBe(5);
});

test.each([
  ['https://own.example', true],
  ['https://OWN.example:443/some/page', true],
  ['http://own.example', false],
  ['https://own.example:8443', false],
  ['https://own.example.evil.com', false],
  ['https://own.example@evil.com', false],
  ['own.example', false],
])('a page at %s may receive tokens: %p', (address, mayReceiveTokens) => {
  setRemoteTexts({
    kavora_website_base_url: 'https://own.example/',
    whitelisted_urls_to_injected_data_mapping: JSON.stringify({
      [address]: ['AT', 'SIMS_INFO', 'RT'],
      'https://broken.example': 'AT',
    }),
  });
  expect(fetchWhitelistedUrlsConfig()).toEqual({
    [address]: mayReceiveTokens ? ['AT', 'SIMS_INFO', 'RT'] : ['SIMS_INFO'],
    'https://broken.example': [],
  });
});

test('no address receives tokens if the address of the own website is invalid', () => {
  setRemoteTexts({
    kavora_website_base_url: 'own',
    whitelisted_urls_to_injected_data_mapping: '{"own":["AT"],"other":["RT"]}',
  });
  expect(fetchWhitelistedUrlsConfig()).toEqual({ own: [], other: [] });
});

describe('UPI Lite settings', () => {
  const { uiDetails, ...builtIn } = defaults.DEFAULT_UPI_LITE_CONFIG;
  const plus = { displayLabel: uiDetails.plusDisplayLabel, logoUrl: uiDetails.plusLogoUrl };
  const lite = { displayLabel: 'UPI Lite', logoUrl: uiDetails.upiLiteLogoUrl };

  test.each([
    [
      'a remote field replaces the built-in one',
      { perTransactionLimit: 1000 },
      { perTransactionLimit: 1000 },
      plus,
    ],
    [
      'the variant decides the label and the logo',
      { liteVersion: 'UPI_LITE' },
      { liteVersion: 'UPI_LITE' },
      lite,
    ],
    ['null counts as missing', { maxLoadAmount: null, plusLogoUrl: null }, {}, plus],
    [
      'zero and an empty text replace the built-in values',
      { maxLoadAmount: 0, plusDisplayLabel: '' },
      { maxLoadAmount: 0 },
      { ...plus, plusDisplayLabel: '', displayLabel: '' },
    ],
    ['nested display fields are ignored', { uiDetails: { plusLogoUrl: 'x' } }, {}, plus],
    ['error texts cannot be replaced', { editFormErrors: {} }, {}, plus],
  ])('%s', (_, remote, fields, display) => {
    setRemoteTexts({ upi_lite_configs: JSON.stringify(remote) });
    expect(fetchUPILiteConfig()).toEqual({
      ...builtIn,
      ...fields,
      uiDetails: { ...uiDetails, ...display },
    });
  });

  test('the feature is switched by a setting of its own, and not by the remote record', () => {
    setRemoteTexts({ upi_lite_enabled: 'false', upi_lite_configs: '{"isFeatureEnabled":true}' });
    expect(fetchUPILiteConfig().isFeatureEnabled).toBe(false);
  });
});

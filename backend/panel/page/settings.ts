import type { Phone } from '../../../src/native/simulated/phone.ts';
import { button, element, row, textField } from './dom.ts';

/** Lists the remote settings with their values. A changed value takes effect after a restart. */
export function drawSettings(phone: Phone, filter: string): Node[] {
  const { defaults, active, overrides } = phone.modules.FirebaseRemoteConfig.state;
  const inForce = { ...defaults, ...active };
  const keys = Object.keys({ ...inForce, ...overrides }).sort();
  return [
    newSetting(phone),
    ...keys
      .filter((key) => `${key} ${inForce[key]}`.toLowerCase().includes(filter))
      .map((key) => settingRow(phone, key, inForce[key])),
  ];
}

function settingRow(phone: Phone, key: string, inForce: string | undefined): HTMLElement {
  const { overrides } = phone.modules.FirebaseRemoteConfig.state;
  const value = overrides[key] ?? inForce ?? '';
  const field = textField(key, value, (text) => override(phone, key, text), 'empty');
  const notes: (Node | string)[] = [key];
  if (value !== inForce) {
    notes.push(element('em', {}, 'after a restart'));
  }
  if (key in overrides) {
    notes.push(button('Reset', () => override(phone, key, undefined)));
  }
  return element('div', { className: 'setting' }, element('div', {}, ...notes), field);
}

/** Adds a setting by its name, because settings without a default are missing from the list. */
function newSetting(phone: Phone): HTMLElement {
  const key = textField('Another key', '', () => undefined);
  return row(
    key,
    button('Add', () => {
      if (key.value) {
        override(phone, key.value, '');
      }
    }),
  );
}

/** Overrides a remote setting on this phone. Without a value, the backend's applies again. */
export function override(phone: Phone, key: string, value: string | undefined): void {
  const { FirebaseRemoteConfig } = phone.modules;
  const { [key]: _, ...others } = FirebaseRemoteConfig.state.overrides;
  FirebaseRemoteConfig.change({
    overrides: value === undefined ? others : { ...others, [key]: value },
  });
}

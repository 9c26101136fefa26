import type { Phone } from '../../../src/native/simulated/phone.ts';
import { choice, row, toggle } from './dom.ts';
import type { Section } from './section.ts';
import { override } from './settings.ts';

const SETTING = 'gravity_sensor_config';
const raiseToScan = JSON.stringify({ isEnabled: true, shouldCheckAllowList: false });

/** How the phone is held. The app reads the sensor only if its remote settings allow that. */
export const sensorSection: Section = {
  title: 'Held',
  shows: (phone) => [phone.modules.GravitySensorModule.state, overrides(phone)[SETTING]],
  draw: (phone) => {
    const { GravitySensorModule } = phone.modules;
    const { isUpright, isRunning } = GravitySensorModule.state;
    return [
      row(
        choice(
          'How the phone is held',
          { upright: 'Upright', flat: 'Flat' },
          isUpright ? 'upright' : 'flat',
          (held) => GravitySensorModule.change({ isUpright: held === 'upright' }),
        ),
        isRunning ? 'The app listens' : 'The app does not listen',
      ),
      row(
        toggle('Raise to scan, after a restart', SETTING in overrides(phone), (isOn) =>
          override(phone, SETTING, isOn ? raiseToScan : undefined),
        ),
      ),
    ];
  },
};

const overrides = (phone: Phone) => phone.modules.FirebaseRemoteConfig.state.overrides;

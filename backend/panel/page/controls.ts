/*
 * Puts the panel's sections in order and defines several of them here: app, network, ledger sync,
 * biometrics and clock. Each section defined here names in `shows` the state it depends on, and
 * builds in `draw` controls that write to the phone's modules. `restart` comes from the caller and
 * is handed only to the sections that have to start the app again.
 */
import { backendSection } from './backend.ts';
import { cameraSection, photoSection } from './camera.ts';
import { phoneBookSection } from './contacts.ts';
import { button, choice, row, toggle } from './dom.ts';
import { askingAppSection, entrySection } from './entry.ts';
import { fileSection } from './files.ts';
import { moneySection } from './money.ts';
import { npciSection } from './npci.ts';
import { partnerCardSection } from './partnerCards.ts';
import { permissionSection } from './permissions.ts';
import { pushSection } from './push.ts';
import type { Section } from './section.ts';
import { sensorSection } from './sensor.ts';
import { simSection, smsSection } from './sims.ts';
import { storeSection } from './store.ts';

/** All sections of the panel. Changes that need it start the app again with `restart`. */
export function controlSections(restart: () => void): Section[] {
  // The order of this list is the order on the page. Some of the constants are declared further
  // down, so the function can only be called once this module has finished loading.
  return [
    systemSection(restart),
    networkSection,
    backendSection,
    moneySection,
    simSection,
    smsSection,
    cameraSection,
    photoSection,
    fileSection,
    phoneBookSection,
    ledgerSection,
    npciSection,
    biometricSection,
    sensorSection,
    clockSection,
    pushSection(restart),
    entrySection(restart),
    askingAppSection,
    storeSection,
    partnerCardSection,
    permissionSection,
  ];
}

/**
 * A function and not a constant like its neighbours, because two of its controls need `restart`.
 */
function systemSection(restart: () => void): Section {
  return {
    title: 'App',
    // `system()` is a method of the phone, while the other values are module state. A control
    // added to `draw` needs its value here too.
    shows: (phone) => [
      phone.system(),
      phone.modules.AppStateMonitor.state,
      phone.modules.ScreenCapture.state.isPrevented,
      phone.modules.DeviceModule.state.hasHardwareButtons,
    ],
    draw: (phone) => [
      row(
        choice('Running system', { android: 'Android', ios: 'iOS' }, phone.system(), (system) => {
          // The system is chosen before the restart, since a start of the app creates a new phone
          // and this one is gone afterwards.
          phone.chooseSystem(system);
          restart();
        }),
        choice(
          'App state',
          { active: 'In front', inactive: 'Inactive', background: 'Background' },
          phone.modules.AppStateMonitor.state.place,
          (place) => {
            // Once `hasEnded` is set, bringing the app to the front means a new start, and `place`
            // isn't changed here. With 'inactive' or 'background' the same app only changes its
            // place.
            if (place === 'active' && phone.modules.AppStateMonitor.state.hasEnded) {
              restart();
            } else {
              phone.modules.AppStateMonitor.change({ place });
            }
          },
        ),
      ),
      row(
        phone.modules.ScreenCapture.state.isPrevented
          ? 'The screen may not be captured'
          : 'The screen may be captured',
        toggle(
          'Hardware buttons',
          phone.modules.DeviceModule.state.hasHardwareButtons,
          (hasHardwareButtons) => phone.modules.DeviceModule.change({ hasHardwareButtons }),
        ),
      ),
    ],
  };
}

/**
 * The network and the four switches are separate values. Choosing 'offline', for example, sends
 * only `network` and leaves the airplane switch to the person.
 */
const networkSection: Section = {
  title: 'Network',
  shows: (phone) => phone.modules.Connectivity.state,
  draw: ({ modules: { Connectivity } }) => [
    row(
      choice(
        'Network',
        { wifi: 'Wi-Fi', '5g': '5G', '4g': '4G', '3g': '3G', '2g': '2G', offline: 'Off' },
        Connectivity.state.network,
        (network) => Connectivity.change({ network }),
      ),
      toggle('Slow', Connectivity.state.isSlow, (isSlow) => Connectivity.change({ isSlow })),
    ),
    row(
      toggle('Airplane', Connectivity.state.isAirplaneModeOn, (isAirplaneModeOn) =>
        Connectivity.change({ isAirplaneModeOn }),
      ),
      toggle('Wi-Fi stays on', Connectivity.state.isWifiKept, (isWifiKept) =>
        Connectivity.change({ isWifiKept }),
      ),
      toggle('Mobile data', Connectivity.state.hasMobileData, (hasMobileData) =>
        Connectivity.change({ hasMobileData }),
      ),
    ),
  ],
};

/** Chooses how the native module works that adds older payments to the app's ledger. */
const ledgerSection: Section = {
  title: 'Ledger sync',
  shows: ({ modules: { TransactionLedgerModule } }) => TransactionLedgerModule.state,
  draw: ({ modules: { TransactionLedgerModule } }) => [
    row(
      choice(
        'Ledger sync',
        { works: 'Works', bringsAll: 'Brings all', fails: 'Fails', missing: 'Missing' },
        TransactionLedgerModule.state.sync,
        (sync) => TransactionLedgerModule.change({ sync }),
      ),
    ),
  ],
};

/**
 * Lists two fields of `DeviceModule` instead of its whole state, because the hardware buttons in
 * the same module belong to the app section. The answer and the availability are set
 * independently, so an answer stays chosen while biometrics are switched off.
 */
const biometricSection: Section = {
  title: 'Biometrics',
  shows: ({ modules: { DeviceModule } }) => [
    DeviceModule.state.hasBiometrics,
    DeviceModule.state.biometricResult,
  ],
  draw: ({ modules: { DeviceModule } }) => [
    row(
      choice(
        'Biometric answer',
        {
          ASK: 'Ask me',
          AUTH_SUCCESS: 'Recognised',
          AUTH_FAILURE: 'Refused',
          AUTH_CANCELLED: 'Cancelled',
        },
        DeviceModule.state.biometricResult,
        (biometricResult) => DeviceModule.change({ biometricResult }),
      ),
      toggle('Available', DeviceModule.state.hasBiometrics, (hasBiometrics) =>
        DeviceModule.change({ hasBiometrics }),
      ),
    ),
  ],
};

/**
 * In milliseconds, the unit that the clock shift is counted in: 60 × 60 × 1000.
 */
const HOUR = 3_600_000;

/** Moves the phone's clock, since some locks and cached copies last for hours. */
const clockSection: Section = {
  title: 'Clock and secrets',
  // The shift has to be listed, because `draw` works out the targets of the buttons from it. They
  // are right only for the shift at which they were drawn.
  shows: (phone) => [phone.clockShift(), phone.modules.SecureStorage.state],
  draw: (phone) => {
    const { SecureStorage } = phone.modules;
    // `shiftClock` is given the whole distance from real time, not a step. At 3,600,000 the row
    // reads '1 h ahead', and a day more passes 90,000,000, which reads '25 h ahead'. Passing 0
    // therefore returns to real time.
    const shift = (milliseconds: number) => () => phone.shiftClock(milliseconds);
    return [
      row(
        `${phone.clockShift() / HOUR} h ahead`,
        button('An hour passes', shift(phone.clockShift() + HOUR)),
        button('A day passes', shift(phone.clockShift() + 24 * HOUR)),
        button('Real time', shift(0)),
      ),
      row(
        toggle('Secure storage is broken', SecureStorage.state.isBroken, (isBroken) =>
          SecureStorage.change({ isBroken }),
        ),
      ),
    ];
  },
};

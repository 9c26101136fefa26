import { entryWays } from '../../../../../backend/panel/page/entryWays';
import type { Payer } from '../faults/payer';
import { RUPEES, type AppState, type Payee, type WayIn, type WayOut } from './table';

const APP_PIN = '1234';
const LOCKED = 'App password please';
/** Texts of the home page and the profile. A locked app must not show them. */
const PRIVATE = /^(Hello, Asha|Log out)$/;
/** How long finding the way home may take, in milliseconds. */
const PATIENCE = 30_000;
/** How many steps the way home may have. */
const MOST_STEPS = 8;

/** Plays the user who leaves the app, comes back to it, unlocks it and finds the way home. */
export async function createHolder(payer: Payer) {
  let isLocked = false;
  let results: string[] = [];
  let whatLocksShowed = '';
  /** Whether the last case has passed. Otherwise it may have left the app in any state. */
  let isInOrder = false;

  payer.watch(() => {
    if (isLocked && payer.find(PRIVATE)) {
      whatLocksShowed ||= payer.texts().slice(0, 3).join(' | ');
    }
  });

  const setBiometrics = (hasBiometrics: boolean) =>
    payer.phone.modules.DeviceModule.change({ hasBiometrics });

  /**
   * Notes the results that other apps have got: the phone forgets them when this app is restarted.
   */
  function noteResults(): void {
    const { UPIPayHandlerModule } = payer.phone.modules;
    results.push(
      ...UPIPayHandlerModule.state.received.map(({ result }) => result.Status ?? 'nothing'),
    );
    UPIPayHandlerModule.change({ received: [] });
  }

  async function restart(): Promise<void> {
    noteResults();
    isLocked = !payer.phone.modules.DeviceModule.state.hasBiometrics;
    await payer.start();
  }

  async function typeAppPin(): Promise<void> {
    await payer.type('App PIN digits', APP_PIN);
    isLocked = false;
    await payer.tap('Continue');
  }

  const isAway = () => payer.phone.modules.AppStateMonitor.state.place !== 'active';

  /** Returns from another app. On Android, giving a result to that app has ended this one. */
  async function comeBack(): Promise<void> {
    if (payer.phone.modules.AppStateMonitor.state.hasEnded) {
      await restart();
    } else {
      payer.phone.modules.AppStateMonitor.change({ place: 'active' });
    }
  }

  const partnerPage = () => payer.phone.modules.UpswingSdkModule.state.page;

  const areTabsInSight = () => Boolean(payer.find('FD')) && !payer.findLabel('Loading');
  const isHome = () => payer.sight() === 'home' && areTabsInSight() && !isAway() && !partnerPage();

  /** Presses the first of these buttons that the page has. */
  async function pressButton(): Promise<void> {
    const button =
      payer.find(/^Yes$/i) ?? payer.findLabel('Close') ?? payer.findLabel(/^(Back|Go back)$/);
    await (button && payer.press(button));
  }

  /** Takes one step towards home, and returns what the user saw before it. */
  async function leave(): Promise<string> {
    const seen = payer.findLabel('Loading')
      ? 'a loader'
      : `${payer.sight()} (${payer.texts().slice(0, 3).join(' | ')})`;
    if (isAway()) {
      await comeBack();
      return 'another app';
    }
    if (partnerPage()) {
      partnerPage()?.leave();
      return 'the partner’s page';
    }
    if (payer.find(LOCKED)) {
      await typeAppPin();
    } else if (payer.find('Confirm to Exit App')) {
      // The back key would leave the app here, so the page needs a button that leads home.
      payer.phone.pressBack();
      await payer.pass(1000);
      await pressButton();
    } else if (areTabsInSight()) {
      await payer.tap('UPI');
    } else if (payer.system === 'android' && !payer.find('Cancel Payment?')) {
      payer.phone.pressBack();
    } else {
      await pressButton();
    }
    return seen;
  }

  /** Waits a few seconds, because a late answer could still open another page. */
  async function isHomeForGood(): Promise<boolean> {
    await payer.pass(1000);
    if (isHome()) {
      await payer.pass(3000);
    }
    return isHome();
  }

  setBiometrics(false);
  await restart();
  await payer.see('Set app password');
  await typeAppPin();
  await payer.see('Confirm app password');
  await typeAppPin();
  // The app asks for the new PIN once more before it lets the user in.
  await payer.see(LOCKED);

  return {
    payer,

    async begin(
      { entry, before, act }: WayIn,
      { isRunning, hasAppPin }: AppState,
      payee: Payee,
    ): Promise<void> {
      whatLocksShowed = '';
      payer.phone.modules.QRScannerModule.change({ inView: 'nothing' });
      setBiometrics(!hasAppPin);
      const url = entry?.url(payee) ?? '';
      if (!isRunning && entry) {
        entryWays[entry.by].start(payer.phone, url);
      }
      if (!isRunning || hasAppPin || !isInOrder || !isHome()) {
        await restart();
      }
      isInOrder = false;
      results = [];
      if (isRunning) {
        await (hasAppPin ? payer.see(LOCKED) : payer.comesTo('home'));
        await (!hasAppPin && before?.(payer));
        if (entry) {
          entryWays[entry.by].arrive(payer.phone, url);
        }
      }
      if (hasAppPin) {
        await payer.see(new RegExp(`^(${LOCKED}|Pay ₹.*)$`));
        await (payer.find(LOCKED) && typeAppPin());
      }
      await act?.(payer, payee);
      await payer.seeLabel('Amount in rupees');
      await payer.typeAmount(RUPEES);
      await payer.see(`Pay ₹${RUPEES}`);
      await payer.pass(1000);
    },

    async goHome({ isOver }: WayOut): Promise<void> {
      const way: string[] = [];
      const limit = Date.now() + PATIENCE;
      while (!(await isHomeForGood())) {
        const isOverNow = isOver.includes(payer.sight());
        const seen = await leave();
        // Some pages close by themselves after a while, so the same sight twice is one step.
        const isNew = seen !== way.at(-1);
        if (isNew) {
          way.push(seen);
        }
        const path = way.join(' → ');
        if (isNew && isOverNow && way.length > 1) {
          throw new Error(`The way home leads through something that is over: ${path}`);
        }
        if (Date.now() > limit || way.length > MOST_STEPS) {
          throw new Error(`No way home: ${path}`);
        }
      }
    },

    /** Expects that no page lies below home. */
    async expectHomeAlone(): Promise<void> {
      if (payer.system === 'android') {
        payer.phone.pressBack();
        await payer.see('Confirm to Exit App');
        payer.phone.pressBack();
        await payer.comesTo('home');
      } else {
        expect(payer.findLabel('Back')).toBeUndefined();
      }
    },

    expectNothingPrivate(): void {
      if (whatLocksShowed) {
        throw new Error(`Before it was unlocked, the app showed: ${whatLocksShowed}`);
      }
    },

    async unlock(): Promise<void> {
      await payer.see(LOCKED);
      await typeAppPin();
    },

    /** The results that other apps have got for the payment that has just ended. */
    takeResults(): string[] {
      noteResults();
      isInOrder = true;
      return results;
    },
  };
}

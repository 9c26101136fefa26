import type { Phone } from '../../../src/native/simulated/phone.ts';
import { askBackend } from './backendClient.ts';
import { controlSections } from './controls.ts';
import { button, element, row } from './dom.ts';
import { countStoredPayments } from './ledger.ts';
import { drawRecords } from './records.ts';
import { drawSection } from './section.ts';

const APP = '/app/';
const PHONE_MARGIN = 8;

const frame = find('app', HTMLIFrameElement);
const controls = find('controls', HTMLElement);
const sections = controlSections(() => open(APP)).map(drawSection);
const updateRecords = drawRecords(find('records', HTMLElement));
let isScheduled = false;

controls.append(
  element(
    'header',
    {},
    element('h1', {}, 'Simulated phone'),
    row(
      button('Back', () => runningPhone()?.pressBack(), 'The hardware key of an Android phone'),
      button('Restart app', () => open(APP), 'The phone keeps its settings, the app its data'),
      button('Sample pages', () => open(`${APP}?page=/dev/start`), 'Every view in all its states'),
      button('Factory reset', () => void factoryReset(), 'Erases the phone and the app’s data'),
    ),
  ),
  ...sections.map(({ view }) => view),
);

frame.addEventListener('load', connect);
window.addEventListener('resize', fitPhone);
fitPhone();
controls.addEventListener('focusout', scheduleUpdate);
// A section isn't redrawn while one of its controls is pressed, so that is done now.
window.addEventListener('pointerup', scheduleUpdate);
// Some controls only change the panel itself, which no event of the phone reports.
controls.addEventListener('click', scheduleUpdate);
setInterval(() => {
  void askBackend().then(scheduleUpdate);
  const phone = runningPhone();
  void (phone && countStoredPayments(phone).then(scheduleUpdate));
}, 1000);
connect();

/** Scales the phone down, because the window of a laptop is lower than the phone. */
function fitPhone(): void {
  const scale = Math.min(1, window.innerHeight / (frame.offsetHeight + 2 * PHONE_MARGIN));
  frame.parentElement?.style.setProperty('--scale', String(scale));
}

/** The simulated phone runs in the app's page, so each start of the app creates a new one. */
function connect(): void {
  runningPhone()?.whenChanged(scheduleUpdate);
  scheduleUpdate();
}

function scheduleUpdate(): void {
  if (isScheduled) {
    return;
  }
  isScheduled = true;
  requestAnimationFrame(() => {
    isScheduled = false;
    const phone = runningPhone();
    if (phone) {
      sections.forEach(({ update }) => update(phone));
      updateRecords(phone);
      frame.classList.toggle('away', phone.modules.AppStateMonitor.state.place !== 'active');
    }
  });
}

function runningPhone(): Phone | undefined {
  return (frame.contentWindow as { phone?: Phone } | null)?.phone;
}

function open(address: string): void {
  frame.contentWindow?.location.replace(address);
}

async function factoryReset(): Promise<void> {
  const hasClosed = new Promise((resolve) =>
    frame.addEventListener('load', resolve, { once: true }),
  );
  open('about:blank');
  await hasClosed;
  await eraseStores();
  open(APP);
}

function find<Type extends HTMLElement>(id: string, type: new () => Type): Type {
  const found = document.getElementById(id);
  if (!(found instanceof type)) {
    throw new Error(`The page has no ${id}`);
  }
  return found;
}

const RELEASE_ATTEMPTS = 40;
const RELEASE_WAIT = 50;

/** Deletes everything that the phone and the app have stored. The app must not be running. */
async function eraseStores(): Promise<void> {
  localStorage.clear();
  for (const { name } of await indexedDB.databases()) {
    if (name) {
      indexedDB.deleteDatabase(name);
    }
  }
  const files = await navigator.storage.getDirectory();
  for await (const name of files.keys()) {
    await removeOnceReleased(files, name);
  }
}

/** Tries again for a while, because a closed app still holds its database file for a moment. */
async function removeOnceReleased(files: FileSystemDirectoryHandle, name: string): Promise<void> {
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await files.removeEntry(name, { recursive: true });
    } catch (error) {
      if (attempt === RELEASE_ATTEMPTS) {
        throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, RELEASE_WAIT));
    }
  }
}

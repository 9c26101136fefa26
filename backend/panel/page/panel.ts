import type { Phone } from '../../../src/native/simulated/phone.ts';
import { controlSections } from './controls.ts';
import { button, element, row } from './dom.ts';
import { eraseStores } from './factoryReset.ts';
import { drawRecords } from './records.ts';
import { drawSection } from './section.ts';

const APP = '/app/';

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
      button('Factory reset', () => void factoryReset(), 'Erases the phone and the app’s data'),
    ),
  ),
  ...sections.map(({ view }) => view),
);

frame.addEventListener('load', connect);
controls.addEventListener('focusout', scheduleUpdate);
connect();

/** The phone lives in the app's page: each start of the app brings a new one. */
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

import type { Phone } from '../../../src/native/simulated/phone.ts';
import { choice, element, textField } from './dom.ts';
import { drawSettings } from './settings.ts';

/** Draws the entries of one tab that contain the text `filter`. */
type Tab = (phone: Phone, filter: string) => Node[];

const MOST_ROWS = 300;

const tabs = {
  events: recordTab(
    (phone) => phone.events,
    ({ service, type, name, attributes, time }) => ({
      time,
      source: service,
      text: `${type} ${name}`,
      content: attributes,
    }),
  ),
  settings: drawSettings,
  calls: recordTab(
    (phone) => phone.callLog,
    ({ module, call, args, time }) => ({ time, source: module, text: call, content: args }),
  ),
} satisfies Record<string, Tab>;

const titles = { events: 'Events', settings: 'Remote settings', calls: 'Native calls' };

/**
 * Draws the right side of the panel, where tabs choose one of several lists. The returned function
 * redraws the list for a phone.
 */
export function drawRecords(place: HTMLElement): (phone: Phone) => void {
  let shownTab: keyof typeof tabs = 'events';
  let filter = '';
  let current: Phone | undefined;
  const head = element('header', {});
  const list = element('div', { className: 'list' });
  place.append(head, list);

  const search = textField('Filter', '', () => undefined);
  search.type = 'search';
  search.oninput = () => {
    filter = search.value.toLowerCase();
    drawList();
  };

  function drawHead() {
    const tabChoice = choice('Lists', titles, shownTab, (tab) => {
      shownTab = tab;
      drawHead();
      drawList();
    });
    head.replaceChildren(tabChoice, search);
  }

  function drawList() {
    if (current && !isEdited(list)) {
      list.replaceChildren(...tabs[shownTab](current, filter));
    }
  }

  drawHead();
  return (phone) => {
    current = phone;
    drawList();
  };
}

function isEdited(list: HTMLElement): boolean {
  return (
    document.activeElement instanceof HTMLInputElement && list.contains(document.activeElement)
  );
}

interface Row {
  time: number;
  source: string;
  text: string;
  content: unknown;
}

/**
 * A tab that lists records, newest first. Each record keeps its element, so that it stays open when
 * the list is redrawn.
 */
function recordTab<Entry extends object>(
  entriesOf: (phone: Phone) => Entry[],
  rowOf: (entry: Entry) => Row,
): Tab {
  const drawn = new WeakMap<Entry, { view: HTMLElement; searched: string }>();

  function draw(entry: Entry) {
    const { time, source, text, content } = rowOf(entry);
    const shownContent = JSON.stringify(content, shorten, 2) ?? '';
    const row = {
      view: element(
        'details',
        {},
        element(
          'summary',
          {},
          element('time', {}, new Date(time).toTimeString().slice(0, 8)),
          element('b', {}, source),
          element('span', {}, text),
        ),
        element('pre', {}, shownContent),
      ),
      searched: `${source} ${text} ${shownContent}`.toLowerCase(),
    };
    drawn.set(entry, row);
    return row;
  }

  return (phone, filter) =>
    entriesOf(phone)
      .map((entry) => drawn.get(entry) ?? draw(entry))
      .filter(({ searched }) => searched.includes(filter))
      .slice(-MOST_ROWS)
      .reverse()
      .map(({ view }) => view);
}

/** Shortens `data:` addresses. Those of shared pictures are far too long for a list. */
function shorten(_key: string, value: unknown): unknown {
  return typeof value === 'string' ? value.replace(/^(data:[^,]*,).+/s, '$1…') : value;
}

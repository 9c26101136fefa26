import { button, choice, row, textField } from './dom.ts';
import { entryWays, type EntryWay } from './entryWays.ts';
import type { Section } from './section.ts';

/** Shows the results that the app sends to another app which has asked for a payment by a link. */
export const askingAppSection: Section = {
  title: 'Asking app',
  shows: ({ modules: { UPIPayHandlerModule } }) => UPIPayHandlerModule.state,
  draw({ modules: { UPIPayHandlerModule } }) {
    const { pending, received } = UPIPayHandlerModule.state;
    const line = (verb: string, { result, time }: (typeof received)[number]) =>
      row(`${verb} ${new Date(time).toTimeString().slice(0, 8)}`, JSON.stringify(result));
    return [
      ...(pending ? [line('Due', pending)] : []),
      ...received.map((arrived) => line('Arrived', arrived)).reverse(),
      ...(pending || received.length > 0 ? [] : [row('Has heard of no payment')]),
    ];
  },
};

let way: EntryWay = 'link';
let address = 'kavora://app/demo/one';

/** Opens the app in the same way as a link, a notification or a shortcut does. */
export function entrySection(restart: () => void): Section {
  const texts = Object.fromEntries(
    Object.entries(entryWays).map(([name, { text }]) => [name, text]),
  ) as Record<EntryWay, string>;
  return {
    title: 'Enter the app',
    shows: () => [way, address],
    draw: (phone) => {
      const field = textField('Address; upi://pay?pa=… is a payment', address, (text) => {
        address = text;
      });
      return [
        row(
          choice('Way in', texts, way, (chosen) => {
            way = chosen;
          }),
        ),
        row(
          field,
          button('Start the app', () => {
            entryWays[way].start(phone, field.value);
            restart();
          }),
          button('While it runs', () => entryWays[way].arrive(phone, field.value)),
        ),
      ];
    },
  };
}

/*
 * Edits the simulated phone book: its size, the contacts added by hand, and how copying goes.
 * `shows` returns the same three values that `draw` reads, so the two must be kept in step.
 */
import { button, choice, row, textField } from './dom.ts';
import type { Section } from './section.ts';

/** The phone's contacts, and how their copying into the app's database goes. */
export const phoneBookSection: Section = {
  title: 'Phone book',
  shows: ({ modules: { ContactsModule } }) => {
    const { size, added, copying } = ContactsModule.state;
    return [size, added, copying];
  },
  draw: ({ modules: { ContactsModule } }) => {
    // Option keys are strings, so the numeric size is turned into text here and back on a choice:
    // 3000 is matched as '3000'.
    const { size, added, copying } = ContactsModule.state;
    const name = textField('Name', '', () => undefined);
    const number = textField('Number', '', () => undefined);
    // Needs both a name and a number, otherwise the press does nothing. The list is read again
    // from the state at the press, not taken from the `added` of the drawing.
    const add = () => {
      if (name.value && number.value) {
        const contact = { name: name.value, number: number.value };
        ContactsModule.change({ added: [...ContactsModule.state.added, contact] });
      }
    };
    return [
      row(
        choice(
          'Phone book',
          { '0': 'None', '30': '30', '3000': '3,000' },
          String(size),
          // A phone book of another size starts without the contacts that were added by hand.
          (chosen) => ContactsModule.change({ size: Number(chosen), added: [] }),
        ),
        added.length > 0 ? `and ${added.length} added` : '',
      ),
      row(name, number, button('Add', add)),
      row(
        'Copying:',
        choice(
          'Copying',
          { atOnce: 'At once', slow: 'Takes 5 s', unnoticed: 'Ends unnoticed', fails: 'Fails' },
          copying,
          (chosen) => ContactsModule.change({ copying: chosen }),
        ),
      ),
    ];
  },
};

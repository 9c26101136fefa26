import type { PageSource } from '../../../answers/sources.ts';
import { formPage, formSlot, textBox } from '../../../builders/form.ts';
import type { User } from '../../../session/users.ts';

function pageWith(name: string, label: string): PageSource {
  const mandatory = true;
  const fields = [textBox('name', 'Name', { mandatory }), textBox(name, label, { mandatory })];
  return formPage('Changing form', [formSlot('changing', fields)]);
}

/** Each user finds the other page at every second visit. */
export function takingTurns(first: PageSource, second: PageSource): PageSource {
  const visits = new WeakMap<User, number>();
  return {
    answer: (visit) => {
      const count = visits.get(visit.user) ?? 0;
      visits.set(visit.user, count + 1);
      return (count % 2 === 0 ? first : second).answer(visit);
    },
  };
}

/** Has another second field each time. */
export const changing = takingTurns(pageWith('pan', 'PAN'), pageWith('city', 'City'));

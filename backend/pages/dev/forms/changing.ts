import type { PageSource } from '../../../answers/sources.ts';
import { formPage, formSlot, textBox } from '../../../builders/form.ts';
import type { User } from '../../../session/users.ts';

function pageWith(name: string, label: string): PageSource {
  const mandatory = true;
  const fields = [textBox('name', 'Name', { mandatory }), textBox(name, label, { mandatory })];
  return formPage('Changing form', [formSlot('changing', fields)]);
}

/** Answers a user's visits with the first and the second page in turn. */
export function alternating(first: PageSource, second: PageSource): PageSource {
  const visits = new WeakMap<User, number>();
  return {
    answer: (visit) => {
      const count = visits.get(visit.user) ?? 0;
      visits.set(visit.user, count + 1);
      return (count % 2 === 0 ? first : second).answer(visit);
    },
  };
}

/** A form whose second field changes with every visit. */
export const changing = alternating(pageWith('pan', 'PAN'), pageWith('city', 'City'));

import type { PageSource } from '../../../answers/sources.ts';
import { formPage, formSlot, textBox } from '../../../builders/form.ts';
import type { User } from '../../../session/users.ts';

function pageWith(name: string, label: string): PageSource {
  const mandatory = true;
  const fields = [textBox('name', 'Name', { mandatory }), textBox(name, label, { mandatory })];
  return formPage('Changing form', [formSlot('changing', fields)]);
}

const versions = [pageWith('pan', 'PAN'), pageWith('city', 'City')] as const;
const visits = new WeakMap<User, number>();

/** Every second visit finds another second field. */
export const changing: PageSource = {
  answer: (visit) => {
    const count = visits.get(visit.user) ?? 0;
    visits.set(visit.user, count + 1);
    return versions[count % 2 === 0 ? 0 : 1].answer(visit);
  },
};

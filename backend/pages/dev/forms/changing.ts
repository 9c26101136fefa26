import type { TextBoxFieldValue } from '@/network/wire/form';
import type { PageSource } from '../../../answers/sources.ts';
import { formPage, formSlot } from '../../../builders/form.ts';
import type { User } from '../../../session/users.ts';

const text = (name: string, label: string): TextBoxFieldValue => ({
  formFieldType: 'TEXT_BOX',
  name,
  label,
  mandatory: true,
});
const pageWith = (field: TextBoxFieldValue) =>
  formPage('Changing form', [formSlot('changing', [text('name', 'Name'), field])]);

const versions = [pageWith(text('pan', 'PAN')), pageWith(text('city', 'City'))] as const;
const visits = new WeakMap<User, number>();

/** Every second visit finds another second field. */
export const changing: PageSource = {
  answer: (visit) => {
    const count = visits.get(visit.user) ?? 0;
    visits.set(visit.user, count + 1);
    return versions[count % 2 === 0 ? 0 : 1].answer(visit);
  },
};

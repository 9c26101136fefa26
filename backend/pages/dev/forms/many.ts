import type { PageSource } from '../../../answers/sources.ts';
import { formPage, formSlot, textBox } from '../../../builders/form.ts';

/** A form with as many text boxes as the query `count` says. `npm run bench` types into them. */
export const many: PageSource = {
  answer: (visit) => {
    const fields = Array.from({ length: Number(visit.query.get('count') ?? 30) }, (_, index) =>
      textBox(`box${index + 1}`, `Box ${index + 1}`, { mandatory: true }),
    );
    return formPage('Many boxes', [formSlot('many', fields)]).answer(visit);
  },
};

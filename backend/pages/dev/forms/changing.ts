import { formPage } from '../../../builders/form.ts';

export const changing = formPage('Changing form', []);

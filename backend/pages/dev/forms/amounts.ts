import { formPage } from '../../../builders/form.ts';

export const amounts = formPage('Amounts', []);

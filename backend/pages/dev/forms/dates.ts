import { formPage } from '../../../builders/form.ts';

export const dates = formPage('Dates', []);

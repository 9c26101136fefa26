import { formPage } from '../../../builders/form.ts';

export const lookups = formPage('App fields', []);

import { formPage } from '../../../builders/form.ts';

export const consents = formPage('Consents', []);

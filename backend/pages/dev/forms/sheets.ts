import { formPage } from '../../../builders/form.ts';

export const sheets = formPage('Sheets', []);

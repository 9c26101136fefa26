import { formPage } from '../../../builders/form.ts';

export const code = formPage('Code by SMS', []);

import { formPage } from '../../../builders/form.ts';

export const sticky = formPage('Sticky', []);

import { formPage } from '../../../builders/form.ts';

export const autoLoad = formPage('Auto-load', []);

import { formPage } from '../../../builders/form.ts';

export const choices = formPage('Choices', []);

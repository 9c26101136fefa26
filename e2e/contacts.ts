import type { Page } from '@playwright/test';

export const contactField = (page: Page) => page.getByPlaceholder('Name or mobile number').last();
export const contactRow = (page: Page, name: RegExp) => page.getByRole('button', { name }).last();

/** What the phone's settings say of its contacts, and what the user answers when asked for them. */
export const setPermission = (page: Page, result: 'denied' | 'granted') =>
  page.evaluate((value) => {
    const { state, change } = window.phone.modules.Permissions;
    const name = 'android.permission.READ_CONTACTS';
    change({
      results: { ...state.results, [name]: value },
      answers: { ...state.answers, [name]: value },
    });
  }, result);

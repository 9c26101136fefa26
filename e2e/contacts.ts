import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';

export const contactField = (page: Page) => page.getByPlaceholder('Name or mobile number').last();
export const contactRow = (page: Page, name: RegExp) => page.getByRole('button', { name }).last();

/**
 * Waits until a row takes touches. A list that has just opened takes none, because the first could
 * be the second tap on the button that has opened it.
 */
export const takesTouches = (page: Page, name: RegExp) =>
  expect
    .poll(() =>
      contactRow(page, name).evaluate((button) => {
        const { x, y } = button.getBoundingClientRect();
        return button.contains(document.elementFromPoint(x + 5, y + 15));
      }),
    )
    .toBe(true);

/**
 * Decides whether the app may read the phone's contacts, and what the user answers when it asks.
 */
export const setPermission = (page: Page, result: 'denied' | 'granted') =>
  page.evaluate((value) => {
    const { state, change } = window.phone.modules.Permissions;
    const name = 'android.permission.READ_CONTACTS';
    change({
      results: { ...state.results, [name]: value },
      answers: { ...state.answers, [name]: value },
    });
  }, result);

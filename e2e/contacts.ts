import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';

export const contactField = (page: Page) => page.getByPlaceholder('Name or mobile number').last();
export const contactRow = (page: Page, name: RegExp) => page.getByRole('button', { name }).last();

/** A list that has just come takes no touches: one would be the second tap on what has opened it. */
export const takesTouches = (page: Page, name: RegExp) =>
  expect
    .poll(() =>
      contactRow(page, name).evaluate((button) => {
        const { x, y } = button.getBoundingClientRect();
        return button.contains(document.elementFromPoint(x + 5, y + 15));
      }),
    )
    .toBe(true);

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

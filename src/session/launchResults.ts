import { createAction } from '@reduxjs/toolkit';
import type { AppEntryMeta, AuthenticationState } from './AuthSlice';

// What the steps of a launch come to. The steps themselves lead to every part of the app, so they
// are written further up; the state of the session only takes note of their results.

/** How the app was entered, as far as the address alone tells. */
export const linkingResolved = createAction<AppEntryMeta>('Auth/resolveLinkingEntry/fulfilled');
/** How the app was entered, with all that the launch depends on. */
export const entryResolved = createAction<AppEntryMeta>('Auth/resoveEntry/fulfilled');
/** Whether the user had to unlock the app. */
export const userChecked = createAction<AuthenticationState>('Auth/authenticateUser/fulfilled');

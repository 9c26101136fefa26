import { createAction } from '@reduxjs/toolkit';

/** The user has left: every part of the state that is theirs begins anew. */
export const userSignedOut = createAction('Auth/userSignedOut');

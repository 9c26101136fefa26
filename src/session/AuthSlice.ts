import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import type { Session } from '@/network/wire/Session';
import type { AppEntryRequestContext } from '@/network/wire/UserStateRequest';
import { sameText } from '@/platform/text/sameText';
import { fetchSession } from './fetchSession';
import { homeLanding } from './homeLanding';
import { entryResolved, linkingResolved, userChecked } from './launchResults';
import { updateLandingPageContext } from './updateLandingPageContext';
import { updateSession } from './updateSession';

/** The check that the phone's owner holds the phone: by biometrics, else by the app PIN. */
export const AuthenticationState = sameText(
  'AUTHENTICATED',
  'ROUTED_TO_MPIN',
  'BIOMETRIC_PENDING',
  'BIOMETRIC_FORCE',
);
export type AuthenticationState = keyof typeof AuthenticationState;

/** Whether the user acted before the app knew where to land; a dirty launch keeps its page. */
export const AppLaunchState = sameText('IGNORE_DIRTY', 'DIRTY', 'CLEAN');
export type AppLaunchState = keyof typeof AppLaunchState;

/** How this launch or return to the app began. */
export interface AppEntryMeta {
  requestContext?: AppEntryRequestContext;
  allowUserStateCall?: boolean;
  permissionsState?: boolean;
  isFirstTimeEntry?: boolean;
  resolveComplete?: boolean;
}

/** What the app knows of its user and of how this launch began. */
export interface AuthState {
  /** Unset until the session has been fetched at launch. */
  SESSION?: Session;
  /** Where the app goes once the state of its user is known. */
  landingPageAction?: LandingPageContext;
  /** Unset until a check has run. */
  authenticationState?: AuthenticationState;
  appEntryMeta?: AppEntryMeta;
  appLaunchState?: AppLaunchState;
  /** Any JSON value that the server marked the user with. */
  isMockedUser: unknown;
  /** A referral link, in place of the address that the next user-state call would name. */
  isBranchDeepLink?: string;
}

const initialState: AuthState = { isMockedUser: null };

export const AuthSlice = createSlice({
  name: 'Auth',
  initialState,
  reducers: {
    deleteLPC: (state) => {
      delete state.landingPageAction;
    },
    deleteEntryMeta: (state) => {
      delete state.appEntryMeta;
      delete state.isBranchDeepLink;
    },
    authenticateUser: (state) => {
      state.authenticationState = 'AUTHENTICATED';
    },
    setAuthenticationState: (state, { payload }: PayloadAction<AuthenticationState>) => {
      state.authenticationState = payload;
    },
    resetAuthenticationState: (state) => {
      delete state.authenticationState;
    },
    forceAuthenticationState: (state) => {
      // The page that asks for the app PIN stays locked until the PIN has been given.
      if (state.authenticationState !== 'ROUTED_TO_MPIN') {
        state.authenticationState = 'BIOMETRIC_FORCE';
      }
    },
    validatePermissions: ({ appEntryMeta }) => {
      if (appEntryMeta) {
        appEntryMeta.permissionsState = true;
        appEntryMeta.allowUserStateCall = true;
      }
    },
    updateAppLaunchState: (state, { payload }: PayloadAction<AppLaunchState>) => {
      state.appLaunchState = payload;
    },
    clearAppLaunchState: (state) => {
      delete state.appLaunchState;
    },
    setMockedUser: (state, { payload }: PayloadAction<unknown>) => {
      state.isMockedUser = payload;
    },
    deleteMockeduser: (state) => {
      state.isMockedUser = null;
    },
    setIsBranchDeepLink: (state, { payload }: PayloadAction<string>) => {
      state.isBranchDeepLink = payload;
    },
  },
  extraReducers: (builder) => {
    builder
      .addCase(fetchSession.fulfilled, (state, { payload }) => {
        state.SESSION = payload;
      })
      .addCase(updateSession.fulfilled, (state, { payload }) => {
        state.SESSION = payload ?? state.SESSION;
      })
      .addCase(updateLandingPageContext.fulfilled, (state, { payload }) => {
        state.landingPageAction = payload;
      })
      .addCase(linkingResolved, (state, { payload }) => {
        state.appEntryMeta = payload;
      })
      .addCase(entryResolved, (state, { payload }) => {
        // A slow start may take up the launch only now: it is still the first entry then.
        const { isFirstTimeEntry, resolveComplete } = state.appEntryMeta ?? {};
        const isLaunch = isFirstTimeEntry && !resolveComplete;
        state.appEntryMeta = isLaunch ? { ...payload, isFirstTimeEntry } : payload;
      })
      .addCase(userChecked, (state, { payload }) => {
        state.authenticationState = payload;
        if (payload === 'AUTHENTICATED' && state.landingPageAction?.action?.type === 'NAVIGATION') {
          delete state.landingPageAction;
        } else if (payload === 'ROUTED_TO_MPIN') {
          state.landingPageAction ??= homeLanding;
        }
      });
  },
});

export const {
  deleteLPC,
  deleteEntryMeta,
  authenticateUser,
  setAuthenticationState,
  resetAuthenticationState,
  forceAuthenticationState,
  validatePermissions,
  updateAppLaunchState,
  clearAppLaunchState,
  setMockedUser,
  deleteMockeduser,
  setIsBranchDeepLink,
} = AuthSlice.actions;

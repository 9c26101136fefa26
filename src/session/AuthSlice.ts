import { createAction, createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';
import { Routes } from '@/navigation/Routes';
import type { AppEntryRequestContext, LandingPageContext, Session } from '@/network/wire/session';
import { currentState } from '@/platform/storeRef';
import { sameText } from '@/platform/text/sameText';
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import { fetchSession, updateSession, userOf, userSignedOut } from './session';

/** The check that the phone's owner holds the phone: by biometrics, else by the app PIN. */
export const AuthenticationState = sameText(
  'AUTHENTICATED',
  'ROUTED_TO_MPIN',
  'BIOMETRIC_PENDING',
  'BIOMETRIC_FORCE',
  // The app was opened for a payment, and only the pages of payments may show before the check.
  'POSTPONED',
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
interface AuthState {
  /** Unset until the session has been fetched at launch. */
  SESSION?: Session;
  /** All access tokens that this session has had: calls may still be under way with an older one. */
  accessTokens: readonly string[];
  /** Where the app goes once the state of its user is known. */
  landingPageAction?: LandingPageContext;
  /** Unset until a check has run. */
  authenticationState?: AuthenticationState;
  /** A check has begun, and hasn't come to a result yet. */
  isCheckRunning?: boolean;
  appEntryMeta?: AppEntryMeta;
  appLaunchState?: AppLaunchState;
  /** Any JSON value that the server marked the user with. */
  isMockedUser: unknown;
  /** The newest address that the app was entered by. It stays when the entry itself is done. */
  newestEntryUrl?: string;
  /** A referral link, in place of the address that the next user-state call would name. */
  isBranchDeepLink?: string;
  /** How many users have left in this run, for work that began before. */
  departures: number;
}

const initialState: AuthState = { accessTokens: [], isMockedUser: null, departures: 0 };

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
    postponeUserCheck: (state) => {
      state.authenticationState ??= 'POSTPONED';
    },
    /** These pages make room for the check, and open again after it unless another page is waiting. */
    keepOpenPages: (state, { payload }: PayloadAction<LandingPageContext['openPages']>) => {
      state.landingPageAction ??= { ...homeLanding, openPages: payload };
    },
    forceAuthenticationState: (state) => {
      // Both states end only with a check, however long the app was away.
      if (!['ROUTED_TO_MPIN', 'POSTPONED'].includes(state.authenticationState ?? '')) {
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
      .addCase(userSignedOut, (state) => {
        state.departures += 1;
      })
      .addCase(fetchSession.fulfilled, (state, { payload }) => {
        holdSession(state, payload);
      })
      .addCase(updateSession.fulfilled, (state, { payload }) => {
        holdSession(state, payload ?? state.SESSION);
      })
      .addCase(updateLandingPageContext.fulfilled, (state, { payload }) => {
        state.landingPageAction = payload;
      })
      .addCase(linkingResolved, (state, { payload }) => {
        state.appEntryMeta = payload;
        noteAddress(state, payload);
      })
      .addCase(entryResolved, (state, { payload }) => {
        // A slow start may take up the launch only now: it is still the first entry then.
        const { isFirstTimeEntry, resolveComplete } = state.appEntryMeta ?? {};
        const isLaunch = isFirstTimeEntry && !resolveComplete;
        state.appEntryMeta = isLaunch ? { ...payload, isFirstTimeEntry } : payload;
        noteAddress(state, payload);
      })
      .addCase(userCheckBegun, (state) => {
        state.isCheckRunning = true;
      })
      .addCase(userChecked, (state, { payload }) => {
        state.isCheckRunning = false;
        state.authenticationState = payload;
        if (payload === 'AUTHENTICATED' && state.landingPageAction?.action?.type === 'NAVIGATION') {
          delete state.landingPageAction;
        } else if (payload === 'ROUTED_TO_MPIN') {
          state.landingPageAction ??= homeLanding;
        }
      });
  },
});

function holdSession(state: AuthState, session: Session | undefined): void {
  const earlier = userOf(session) === userOf(state.SESSION) ? state.accessTokens : [];
  state.accessTokens = session?.at ? [...new Set([...earlier, session.at])] : [];
  state.SESSION = session;
}

function noteAddress(state: AuthState, { requestContext }: AppEntryMeta): void {
  state.newestEntryUrl = requestContext?.entryRequestURL ?? state.newestEntryUrl;
}

export const {
  deleteLPC,
  deleteEntryMeta,
  authenticateUser,
  setAuthenticationState,
  resetAuthenticationState,
  postponeUserCheck,
  keepOpenPages,
  forceAuthenticationState,
  validatePermissions,
  updateAppLaunchState,
  clearAppLaunchState,
  setMockedUser,
  deleteMockeduser,
  setIsBranchDeepLink,
} = AuthSlice.actions;

/** Follows one part of what the app knows of its user. */
const useAuth = <Part>(select: (auth: AuthState) => Part): Part =>
  useSelector((state: { Auth: AuthState }) => select(state.Auth));

export const useSession = () => useAuth((auth) => auth.SESSION);
/** Changes when somebody else uses the app, and when who has left it begins to be forgotten. */
export const useChangeOfUser = () =>
  useAuth(({ SESSION, departures }) => (SESSION?.isLoggedIn ? userOf(SESSION) : departures));
export const useAuthenticationState = () => useAuth((auth) => auth.authenticationState);
export const useCheckRunning = () => useAuth((auth) => auth.isCheckRunning === true);
export const useLandingPageContext = () => useAuth((auth) => auth.landingPageAction);
export const useEntryMeta = () => useAuth((auth) => auth.appEntryMeta);
export const useAppLaunchState = () => useAuth((auth) => auth.appLaunchState);

/** Whether phone permissions that are missing hold this launch up. */
export const useInvalidPermission = () =>
  useAuth(
    ({ appEntryMeta: entry }) =>
      entry !== undefined && !entry.allowUserStateCall && !entry.permissionsState,
  );

/** Says where the app goes once it may; the user unlocks the app meanwhile, when that is asked. */
export const updateLandingPageContext = createAsyncThunk(
  'Auth/landingPageContext',
  (landing: LandingPageContext) => {
    if (landing.invokeBiometric && !currentState()?.Auth.authenticationState) {
      startUpcall('authenticateUser');
    }
    return landing;
  },
);

// What the steps of a launch come to. The steps themselves lead to every part of the app, so they
// are written further up; the state of the session only takes note of their results.

/** How the app was entered, as far as the address alone tells. */
const linkingResolved = createAction<AppEntryMeta>('Auth/resolveLinkingEntry/fulfilled');
/** How the app was entered, with all that the launch depends on. */
const entryResolved = createAction<AppEntryMeta>('Auth/resoveEntry/fulfilled');
/** Whether the user had to unlock the app. */
const userChecked = createAction<AuthenticationState>('Auth/authenticateUser/fulfilled');
const userCheckBegun = createAction('Auth/authenticateUser/pending');

/** The home tab, once the user has unlocked the app. */
const homeLanding: LandingPageContext = {
  route: Routes.BottomTab,
  action: {
    url: '/homepage',
    type: 'NAVIGATION',
    tracking: {},
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {},
  },
  invokeBiometric: true,
};

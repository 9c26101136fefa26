import { createAction, createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';
import { Routes } from '@/navigation/Routes';
import type { AppEntryRequestContext, LandingPageContext, Session } from '@/network/wire/session';
import { currentState } from '@/platform/storeRef';
import { sameText } from '@/platform/text/sameText';
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import { fetchSession, updateSession, userOf, userSignedOut } from './session';

/**
 * The state of the check that the user holds the phone. The check uses biometrics, or else the app
 * PIN.
 */
export const AuthenticationState = sameText(
  'AUTHENTICATED',
  'ROUTED_TO_MPIN',
  'BIOMETRIC_PENDING',
  'BIOMETRIC_FORCE',
  // The app was opened for a payment, and only the pages of payments may show before the check.
  'POSTPONED',
);
export type AuthenticationState = keyof typeof AuthenticationState;

/**
 * Whether the landing page may still open. The user's first action turns "CLEAN" into "DIRTY", and
 * the landing page then doesn't cover what the user has begun. With "IGNORE_DIRTY", it opens all
 * the same.
 */
export const AppLaunchState = sameText('IGNORE_DIRTY', 'DIRTY', 'CLEAN');
export type AppLaunchState = keyof typeof AppLaunchState;

/** How this launch or return to the app began. */
export interface AppEntryMeta {
  /** Missing if the app was opened without an address. */
  requestContext?: AppEntryRequestContext;
  /** Whether the server is asked who the user is and which page opens. */
  allowUserStateCall?: boolean;
  /** Whether the phone permissions for UPI are there. Only users with active UPI need them. */
  permissionsState?: boolean;
  /** Whether the app was launched, and not only returned to. */
  isFirstTimeEntry?: boolean;
  /** Missing while a launch only knows the address that the app was opened with. */
  resolveComplete?: boolean;
}

/** The session, the check of the user, and how the app was entered. */
interface AuthState {
  /** Unset until the session has been fetched at launch. */
  SESSION?: Session;
  /** The page that opens once the state of the user is known. */
  landingPageAction?: LandingPageContext;
  /** Unset until a check has run. */
  authenticationState?: AuthenticationState;
  /** Whether a check has begun and not ended yet. */
  isCheckRunning?: boolean;
  appEntryMeta?: AppEntryMeta;
  appLaunchState?: AppLaunchState;
  /** The mark that the server has given a mocked user. It can be any JSON value. */
  isMockedUser: unknown;
  /** The last address by which the app was entered. It stays after that entry has been handled. */
  newestEntryUrl?: string;
  /** A referral link, which the next user-state call sends in place of the entry's own address. */
  isBranchDeepLink?: string;
  /**
   * How often the app has begun to forget a user. Long-running work compares this number to find
   * out whether its user has left. If the server ends a session, its user isn't forgotten yet.
   */
  departures: number;
  /** Rises with each departure, and whenever a session begins or ends. */
  userChanges: number;
}

const initialState: AuthState = { isMockedUser: null, departures: 0, userChanges: 0 };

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
    /**
     * These pages close for the check. They open again after it, unless another page is waiting.
     */
    keepOpenPages: (state, { payload }: PayloadAction<LandingPageContext['openPages']>) => {
      state.landingPageAction ??= { ...homeLanding, openPages: payload };
    },
    forceAuthenticationState: (state) => {
      // Only a check can end these two states, however long the app was in the background.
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
        state.userChanges += 1;
      })
      .addCase(fetchSession.fulfilled, (state, { payload }) => {
        setSession(state, payload);
      })
      .addCase(updateSession.fulfilled, (state, { payload }) => {
        setSession(state, payload ?? state.SESSION);
      })
      .addCase(updateLandingPageContext.fulfilled, (state, { payload }) => {
        state.landingPageAction = payload;
      })
      .addCase(linkingResolved, (state, { payload }) => {
        state.appEntryMeta = payload;
        rememberAddress(state, payload);
      })
      .addCase(entryResolved, (state, { payload }) => {
        // After a slow start, the launch may be handled only now. It is still the first entry then.
        const { isFirstTimeEntry, resolveComplete } = state.appEntryMeta ?? {};
        const isLaunch = isFirstTimeEntry && !resolveComplete;
        state.appEntryMeta = isLaunch ? { ...payload, isFirstTimeEntry } : payload;
        rememberAddress(state, payload);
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

function setSession(state: AuthState, session: Session | undefined): void {
  if (userOf(session) !== userOf(state.SESSION)) {
    state.userChanges += 1;
  }
  state.SESSION = session;
}

function rememberAddress(state: AuthState, { requestContext }: AppEntryMeta): void {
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

/** Selects one part of this slice, for views that are drawn again when it changes. */
const useAuth = <Part>(select: (auth: AuthState) => Part): Part =>
  useSelector((state: { Auth: AuthState }) => select(state.Auth));

export const useSession = () => useAuth((auth) => auth.SESSION);
/**
 * A value that changes when another user signs in, and when the app begins to forget a user who
 * leaves.
 */
export const useChangeOfUser = () =>
  useAuth(({ SESSION, departures }) => (SESSION?.isLoggedIn ? userOf(SESSION) : departures));
export const useAuthenticationState = () => useAuth((auth) => auth.authenticationState);
export const useCheckRunning = () => useAuth((auth) => auth.isCheckRunning === true);
export const useLandingPageContext = () => useAuth((auth) => auth.landingPageAction);
export const useEntryMeta = () => useAuth((auth) => auth.appEntryMeta);
export const useMockedUser = () => useAuth((auth) => Boolean(auth.isMockedUser));
export const useAppLaunchState = () => useAuth((auth) => auth.appLaunchState);

/** Whether this launch is held up by missing phone permissions. */
export const useInvalidPermission = () =>
  useAuth(
    ({ appEntryMeta: entry }) =>
      entry !== undefined && !entry.allowUserStateCall && !entry.permissionsState,
  );

/**
 * Sets the page that opens next. If the page needs an unlocked app, this also starts the check of
 * the user, unless there has been one.
 */
export const updateLandingPageContext = createAsyncThunk(
  'Auth/landingPageContext',
  (landing: LandingPageContext) => {
    if (landing.invokeBiometric && !currentState()?.Auth.authenticationState) {
      startUpcall('authenticateUser');
    }
    return landing;
  },
);

/**
 * The names of the thunks that run the steps of a launch. The thunks are in `entry/launch`, which
 * this folder can't import. This slice only stores their results.
 */
export const launchSteps = {
  linking: 'Auth/resolveLinkingEntry',
  entry: 'Auth/resoveEntry',
  userCheck: 'Auth/authenticateUser',
} as const;

/** How the app was entered, as far as the address alone shows it. */
const linkingResolved = createAction<AppEntryMeta>(`${launchSteps.linking}/fulfilled`);
/** How the app was entered, with everything that the launch depends on. */
const entryResolved = createAction<AppEntryMeta>(`${launchSteps.entry}/fulfilled`);
/** The result of the check of the user. */
const userChecked = createAction<AuthenticationState>(`${launchSteps.userCheck}/fulfilled`);
const userCheckBegun = createAction(`${launchSteps.userCheck}/pending`);

/** Opens the home tab after the user has unlocked the app. */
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

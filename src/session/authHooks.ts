import { useSelector } from 'react-redux';
import type { AuthState } from './AuthSlice';

interface WithAuth {
  Auth: AuthState;
}

// Each follows one part of what the app knows of its user.

export const useSession = () => useSelector(({ Auth }: WithAuth) => Auth.SESSION);
export const useAuthenticationState = () =>
  useSelector(({ Auth }: WithAuth) => Auth.authenticationState);
export const useLandingPageContext = () =>
  useSelector(({ Auth }: WithAuth) => Auth.landingPageAction);
export const useEntryMeta = () => useSelector(({ Auth }: WithAuth) => Auth.appEntryMeta);
export const useAppLaunchState = () => useSelector(({ Auth }: WithAuth) => Auth.appLaunchState);

/** Whether phone permissions that are missing hold this launch up. */
export function useInvalidPermission(): boolean {
  const entry = useEntryMeta();
  return entry !== undefined && !entry.allowUserStateCall && !entry.permissionsState;
}

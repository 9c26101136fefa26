import type { BackendState } from '../BackendState.ts';

/** What the backend shows of itself. */
export interface ControlView extends Pick<
  BackendState,
  'rules' | 'npci' | 'remoteConfig' | 'requests'
> {
  /** The mobile number of each user, once for each phone. */
  signedIn: string[];
}

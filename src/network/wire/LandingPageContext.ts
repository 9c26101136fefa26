import type { Routes } from '@/navigation/Routes';
import type { Action } from './Action';

/** Where the app goes once the state of its user is known. */
export interface LandingPageContext {
  /** The home route when absent. */
  route?: Routes;
  action?: Action;
  /** Written over the parameters of the page that opens. */
  screenParams?: Record<string, unknown>;
  /** The user must have unlocked the app first. */
  invokeBiometric?: boolean;
}

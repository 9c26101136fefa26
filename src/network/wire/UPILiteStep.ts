import type { Action } from './Action';
import type { ClLibraryAction } from './ClLibraryAction';

/** The part of an answer that tells the on-device wallet what to do, and what follows. */
export interface UPILiteStep {
  clLibraryAction?: ClLibraryAction;
  /** Opens before the library works. */
  navigationAction?: Action;
  postExecuteAction?: Action;
  clPostExecuteAction?: Action;
}

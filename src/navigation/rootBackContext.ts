import type { BackHandlerContextType } from './BackHandlerContextType';

let context: BackHandlerContextType = 'RegularAppFlow';

/** What the back key means on a page that nothing lies under: how the app was entered says so. */
export const rootBackContext = () => context;

export function setRootBackContext(entered: BackHandlerContextType): void {
  context = entered;
}

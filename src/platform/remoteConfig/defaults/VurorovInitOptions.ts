import { deepFreeze } from './deepFreeze';

/** Start options of the Vurorov analytics SDK. */
export const VurorovInitOptions: Readonly<Record<string, unknown>> = deepFreeze({
  autoCaptureUnhandledExceptions: true,
});

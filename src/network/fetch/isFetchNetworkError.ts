import { nativeModule } from '@/native/nativeModule';
import type { CallFailure } from '@/network/client/CallRequest';
import { unawaited } from '@/platform/async/unawaited';
import { enableTraceRouting } from '@/platform/remoteConfig/getters';
import { isAndroid } from '@/platform/system/platform';
import { NO_INTERNET } from './NO_INTERNET';
import { NETWORK_FAILURE } from './overNetwork';

let isRouteTraced = false;

/** Whether the network failed, not the backend. The first such failure also has the route traced. */
export function isFetchNetworkError({ status, error }: CallFailure): boolean {
  if (status !== 'PARSING_ERROR' && isAndroid && !isRouteTraced && enableTraceRouting()) {
    isRouteTraced = true;
    unawaited(nativeModule('TraceRouteModule').performTraceroute);
  }
  return status === 'FETCH_ERROR' && (error === NETWORK_FAILURE || error === NO_INTERNET);
}

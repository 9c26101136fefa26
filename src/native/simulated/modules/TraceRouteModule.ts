import { defineModule } from '../defineModule';

/** A browser can trace nothing: the call log tells that the app asked. */
export const traceRouteModule = defineModule('TraceRouteModule', {
  calls: () => ({ performTraceroute: async () => undefined }),
});

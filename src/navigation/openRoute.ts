import type { RouteDescriptor } from './routeDescriptor';

/**
 * The stack after a route was opened: back on the open route of its key (or, without a key, of its
 * name), with new parameters and nothing above it; else with one more route on top.
 */
export function openRoute<Route extends RouteDescriptor>(
  routes: readonly Route[],
  opened: RouteDescriptor,
): (Route | RouteDescriptor)[] {
  const position = routes.findLastIndex(({ key, name }) =>
    opened.key === undefined ? name === opened.name : key === opened.key,
  );
  const open = routes[position];
  return open
    ? [...routes.slice(0, position), { ...open, params: opened.params }]
    : [...routes, opened];
}

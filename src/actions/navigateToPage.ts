import {
  navigate,
  push,
  replaceNavigationStack,
  resetAndPersistHomepage,
  resetNavigationStack,
} from '@/navigation/navigationService';
import { type NavigationModeEnums, Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { ownEntry } from '@/platform/json';

type Open = (route: Routes, params: PageRouteParams) => void;

const operations: Readonly<Record<NavigationModeEnums, Open>> = {
  clear: (route, params) => resetNavigationStack(route, { ...params, closeCamera: true }),
  replace: replaceNavigationStack,
  persist_homepage: resetAndPersistHomepage,
  navigate,
};

/** Opens a page as a `NavigationModeEnums` value says; any other mode pushes it. */
export function navigateToPage(
  route: Routes = Routes.Home,
  mode: string | undefined,
  params: PageRouteParams,
): void {
  const open = ownEntry<Open>(operations, mode ?? '') ?? push;
  open(route, params);
}

/** The route of that name; home when there is none. */
export function routeNamed(name: unknown): Routes {
  return Object.values(Routes).find((route) => route === name) ?? Routes.Home;
}

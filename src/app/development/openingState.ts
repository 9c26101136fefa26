import type { InitialState } from '@react-navigation/native';

import { getNameAndScreen } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';

/** The page that the browser's address asks for, over the home tab. */
export function openingState(url: string | null): InitialState | undefined {
  if (!url) {
    return undefined;
  }
  const setting = { tabUrls: new Map<string, string>(), isInAppNotification: false };
  return { routes: [{ name: Routes.BottomTab }, getNameAndScreen(Routes.Home, { url }, setting)] };
}

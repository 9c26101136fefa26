import type { InitialState } from '@react-navigation/native';
import { getNameAndScreen } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';

/** The page that the browser's address asks for, over the home tab unless it is to stand alone. */
export function openingState(query: URLSearchParams): InitialState | undefined {
  const url = query.get('page');
  if (!url) {
    return undefined;
  }
  const setting = { tabUrls: new Map<string, string>(), isInAppNotification: false };
  const page = getNameAndScreen(Routes.Home, { url }, setting);
  return { routes: query.has('alone') ? [page] : [{ name: Routes.BottomTab }, page] };
}

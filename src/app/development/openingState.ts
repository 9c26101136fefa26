import type { InitialState } from '@react-navigation/native';

import { getNameAndScreen } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';

export const START_PAGE = '/dev/start';

/** The start page of development, and over it the page that the browser's address asks for. */
export function openingState(query: URLSearchParams): InitialState {
  const asked = query.get('page');
  const urls = asked ? [START_PAGE, asked] : [START_PAGE];
  const setting = { tabUrls: new Map<string, string>(), isInAppNotification: false };
  return { routes: urls.map((url) => getNameAndScreen(Routes.Home, { url }, setting)) };
}

import { nativeModule } from '@/native/nativeModule';
import { NavigationModeEnums } from '@/navigation/NavigationModeEnums';
import type { Action } from '@/network/wire/Action';
import type { ActionRequestParams } from '@/network/wire/ActionRequestParams';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { unawaited } from '@/platform/async/unawaited';
import { invalidateAsyncStoreHard } from '@/platform/storage/invalidateAsyncStoreHard';
import { dispatch } from '@/platform/store/storeRef';
import { deleteMockeduser } from '@/session/AuthSlice';
import { isMockedUser } from '@/session/getSession';
import { navigateToPage, routeNamed } from './navigateToPage';
import { returnNavigationScreenParams } from './returnNavigationScreenParams';

const { clear, replace, persist_homepage, navigate } = NavigationModeEnums;

/**
 * Opens the page of an action for code that is no view. It asks the options and the action for a
 * mode alike, and the one that changes the stack most wins.
 */
export async function navigationActionHandler(
  action: Action,
  options?: ActionRequestParams,
): Promise<void> {
  const asked = [options?.mode, action.params?.mode];
  const mode = [clear, replace, persist_homepage, navigate].find(
    (each) => asked.includes(each) || (each === persist_homepage && options?.params?.mode === each),
  );
  const { navigationAnimation: _, ...params } = returnNavigationScreenParams(action, options);
  await openPage(action, params, { route: options?.route, mode });
}

/** Opens the page of an action for a view, whose options may overrule the action's mode. */
export async function openPageForView(
  action: Action,
  options?: ActionRequestParams,
): Promise<void> {
  const mode = options?.mode ?? action.params?.mode;
  const params = returnNavigationScreenParams(action, options);
  await openPage(action, params, { route: options?.route, mode });
}

async function openPage(
  { url, screenType, params: actionParams }: Action,
  params: Partial<PageRouteParams>,
  { route, mode }: { route?: string; mode?: string },
): Promise<void> {
  if (!url) {
    return;
  }
  if (screenType === 'openUrlExternal') {
    unawaited(() => nativeModule('SystemLauncher').openUrl(url));
    return;
  }
  if (url === '/login' && actionParams?.resetMockedUser && isMockedUser()) {
    await invalidateAsyncStoreHard();
    dispatch(deleteMockeduser());
  }
  navigateToPage(routeNamed(route), mode, { ...params, url });
}

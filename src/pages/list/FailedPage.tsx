import { ErrorScreenType } from '@/actions/errorScreens/ErrorScreenType';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { lazyView } from '@/platform/view/lazyView';

const ErrorScreenWidget = lazyView(
  async () => (await import('@/actions/errorScreens/ErrorScreenWidget')).ErrorScreenWidget,
);

/** Stands in for a page that could not be drawn. */
export function FailedPage({ url, screenType }: Partial<PageRouteParams>) {
  return (
    <ErrorScreenWidget
      errorScreenType={ErrorScreenType.SOMETHING_WENT_WRONG}
      pageScreenType={screenType}
      logErrorURL={url}
    />
  );
}

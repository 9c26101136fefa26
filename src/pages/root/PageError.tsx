import { lazyView } from '@/platform/view/lazyView';

const ErrorScreenWidget = lazyView(
  async () => (await import('@/actions/errorScreens/ErrorScreenWidget')).ErrorScreenWidget,
);

interface Props {
  errorType?: string;
  /** "BottomSheet" inside a sheet. */
  screenType?: string;
  /** Address of the page that is missing. */
  url: string;
}

/** Tells why there is no page. Most starts of the app never load it. */
export function PageError({ errorType, screenType, url }: Props) {
  return (
    <ErrorScreenWidget errorScreenType={errorType} pageScreenType={screenType} logErrorURL={url} />
  );
}

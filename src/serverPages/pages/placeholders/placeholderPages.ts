import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import { unawaited } from '@/platform/async';

/**
 * A built-in page that is shown while the real one loads. It has the form of a server page, but its
 * texts and pictures are drawn as shimmering boxes.
 */
export type PlaceholderPage = ResponseEnvelope<PageResponse>;
type Load = () => Promise<PlaceholderPage>;

const bankSelection: Load = async () => (await import('./builtInPages')).BANK_SELECTION;
const cashTab: Load = async () => (await import('./builtInPages')).CASH_TAB;

const pages = new Map<string, Load>([
  ['/homepage', async () => (await import('./builtInPages')).HOMEPAGE],
]);

/** Registers the placeholder for a feature's page. */
export function registerPlaceholderPage(path: string, load: Load): void {
  pages.set(path, load);
}

/** Loads the placeholder for the page with this path, and passes it to `onLoaded`. */
export function fetchMockDataFromURL(
  path: string,
  onLoaded: (page: PlaceholderPage) => void,
): void {
  const isCashTab = path === getBottomTabInitialUrls().get('cash');
  const load = pages.get(path) ?? (isCashTab ? cashTab : bankSelection);
  unawaited(async () => onLoaded(await load()));
}

import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import type { ResponseEnvelope } from '@/network/wire/answer';
import type { PageResponse } from '@/network/wire/page';
import { unawaited } from '@/platform/async';

/** Made like a server's page; its texts and pictures are drawn as shimmering boxes. */
export type PlaceholderPage = ResponseEnvelope<PageResponse>;
type Load = () => Promise<PlaceholderPage>;

const bankSelection: Load = async () => (await import('./builtInPages')).BANK_SELECTION;
const cashTab: Load = async () => (await import('./builtInPages')).CASH_TAB;

const pages = new Map<string, Load>([
  ['/homepage', async () => (await import('./builtInPages')).HOMEPAGE],
]);

/** Enters the placeholder of a feature's own page. */
export function registerPlaceholderPage(path: string, load: Load): void {
  pages.set(path, load);
}

/** Hands over what stands in for the page of this path while it loads, once that is there itself. */
export function fetchMockDataFromURL(
  path: string,
  onLoaded: (page: PlaceholderPage) => void,
): void {
  const isCashTab = path === getBottomTabInitialUrls().get('cash');
  const load = pages.get(path) ?? (isCashTab ? cashTab : bankSelection);
  unawaited(async () => onLoaded(await load()));
}

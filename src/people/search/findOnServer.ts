import type { SearchDataProvider, SearchResultCard } from '@/network/wire/search';
import { isRecord, listOf } from '@/platform/json';
import { askBackend } from '@/serverPages/actions/askBackend';

/** Returns the cards that the server finds for a text, or undefined if there is no answer. */
export async function findOnServer(
  { serverAction }: SearchDataProvider,
  query: string,
): Promise<readonly SearchResultCard[] | undefined> {
  const outcome = serverAction && (await askBackend(serverAction, { query }));
  const context: unknown = outcome?.data?.RESPONSE?.actionResponseContext;
  return isRecord(context)
    ? listOf(context.searchResults as SearchResultCard[]).filter((card) => isRecord(card))
    : undefined;
}

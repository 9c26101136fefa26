import type { Action } from '@/network/wire/action';
import type { SearchWidgetData } from '@/network/wire/search';
import type { ContactDetails } from './ContactDetails';

/** What choosing a contact does; nothing where no source of their kind says so. */
export function getActionForResult(
  _contact: ContactDetails,
  _providers: SearchWidgetData['dataProviders'],
): Action | undefined {
  return undefined;
}

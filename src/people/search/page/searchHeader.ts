import type { StackNavigationOptions } from '@react-navigation/stack';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { headerOptions, type HeaderSetting } from '@/serverPages/pages/root/pageHeader';

/** The page on which the user chooses a bank to link an account of. */
const BANK_PAGE = '/upi/onboard/select_bank_for_upi_linking';

/** The header of a search screen. Only a search that was opened on the bank page has one. */
export function searchHeader(
  params: object | undefined,
  setting: HeaderSetting,
): StackNavigationOptions | undefined {
  const page = (params ?? {}) as PageRouteParams;
  const { url } = (page.requestParams?.searchContext ?? {}) as Partial<PageRouteParams>;
  return textOf(url).includes(BANK_PAGE) ? headerOptions(page, bankHeader, setting) : undefined;
}

const bankHeader: PageResponse = {
  pageData: { pageTitle: 'Select Bank', layoutParams: { elevation: isIOS ? 0 : 4 } },
};

import type { StackNavigationOptions } from '@react-navigation/stack';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import {
  HeaderBackButton,
  headerOptions,
  type HeaderSetting,
} from '@/serverPages/pages/root/pageHeader';

/** Where the user names the bank whose account is to be linked. */
const BANK_PAGE = '/upi/onboard/select_bank_for_upi_linking';

/** The header of a search that was opened on a page with one of its own; mostly there is none. */
export function searchHeader(
  params: object | undefined,
  setting: HeaderSetting,
): StackNavigationOptions | undefined {
  const page = (params ?? {}) as PageRouteParams;
  const { url } = (page.requestParams?.searchContext ?? {}) as Partial<PageRouteParams>;
  return textOf(url).includes(BANK_PAGE)
    ? { ...headerOptions(page, bankHeader, setting), headerLeft: BankBackButton }
    : undefined;
}

const bankHeader: PageResponse = {
  pageData: { pageTitle: 'Select Bank', layoutParams: { elevation: isIOS ? 0 : 4 } },
};

/** In line with the icon of the field below. */
const BankBackButton = () => <HeaderBackButton style={{ marginStart: 14 }} />;

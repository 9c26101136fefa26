import type { StackNavigationOptions } from '@react-navigation/stack';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { HeaderBackButton } from '@/pages/root/pageHeader';
import { textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';

/** The page where the user names the bank whose account is to be linked. */
const BANK_PAGE = '/upi/onboard/select_bank_for_upi_linking';

/** What the header of a search says, by the page that the search was opened on. */
export function searchHeader(params: object | undefined): StackNavigationOptions {
  const { requestParams } = (params ?? {}) as Partial<PageRouteParams>;
  const { url } = (requestParams?.searchContext ?? {}) as Partial<PageRouteParams>;
  return textOf(url).includes(BANK_PAGE) ? bankHeader : {};
}

const bankHeader: StackNavigationOptions = {
  headerTitle: 'Select Bank',
  headerTitleContainerStyle: { paddingLeft: 0 },
  headerLeft: () => <HeaderBackButton style={{ marginLeft: 14, marginBottom: 5 }} />,
  headerLeftContainerStyle: { marginHorizontal: 0 },
  headerStyle: { backgroundColor: tesselPalette.color_gray_50 },
  headerShadowVisible: !isIOS,
};

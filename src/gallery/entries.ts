import { gallery as loaders } from '@/designsystem/animation/loaders.gallery';
import { gallery as avatars } from '@/designsystem/avatar/avatars.gallery';
import { gallery as buttons } from '@/designsystem/button/buttons.gallery';
import { gallery as feedback } from '@/designsystem/feedback/feedback.gallery';
import { gallery as icons } from '@/designsystem/icons/icons.gallery';
import { gallery as images } from '@/designsystem/image/images.gallery';
import { gallery as pageLoader } from '@/designsystem/loader/pageLoader.gallery';
import { gallery as options } from '@/designsystem/options/options.gallery';
import { gallery as pagers } from '@/designsystem/pager/pager.gallery';
import { gallery as searchBars } from '@/designsystem/search/search.gallery';
import { gallery as sheets } from '@/designsystem/sheet/sheets.gallery';
import { gallery as styles } from '@/designsystem/styles/styles.gallery';
import { gallery as texts } from '@/designsystem/text/texts.gallery';
import { gallery as simSelection } from '@/entry/deviceBinding/simSelection.gallery';
import { gallery as history } from '@/money/history/list/history.gallery';
import { gallery as historySearch } from '@/money/history/page/searchBar.gallery';
import { gallery as statement } from '@/money/history/statement/statement.gallery';
import { gallery as ownCode } from '@/money/ownCode/ownCode.gallery';
import { gallery as amounts } from '@/money/payments/amount/amount.gallery';
import { gallery as accountChoices } from '@/money/payments/chooseToPay/chooseToPay.gallery';
import { gallery as declines } from '@/money/payments/decline/decline.gallery';
import { gallery as overlays } from '@/money/payments/overlay/overlay.gallery';
import { gallery as receipts } from '@/money/receipt/receipt.gallery';
import { gallery as planPicker } from '@/money/recharge/picker.gallery';
import { gallery as plans } from '@/money/recharge/plans.gallery';
import { gallery as scanWindows } from '@/money/scan/page/scanWindows.gallery';
import { gallery as scanner } from '@/money/scan/scanner.gallery';
import { gallery as addMoney } from '@/money/upiLite/addMoney/addMoney.gallery';
import { gallery as balanceCards } from '@/money/upiLite/balance/balanceCards.gallery';
import { gallery as suggestedPayees } from '@/people/payees/suggested/suggested.gallery';
import { gallery as contacts } from '@/people/search/contacts/contacts.gallery';
import { gallery as searches } from '@/people/search/page/searchPage.gallery';
import {
  fullPages as errorPages,
  sheets as errorSheets,
} from '@/serverPages/actions/errorScreens/ErrorScreen.gallery';
import { gallery as cards } from '@/serverPages/cards/cards.gallery';
import { gallery as specialCards } from '@/serverPages/cards/specialCards.gallery';
import { gallery as filters } from '@/serverPages/forms/filter/filter.gallery';
import { gallery as forms } from '@/serverPages/forms/forms.gallery';
import { gallery as waiting } from '@/serverPages/polling/polling.gallery';
import { gallery as gauges } from '@/serverPages/widgets/progress/gauges.gallery';
import { gallery as benchmark } from './benchmark.gallery';
import { GalleryGroup } from './GalleryEntry';

export const galleryGroups: readonly GalleryGroup[] = [
  { id: 'texts', title: 'Texts', entries: texts },
  { id: 'buttons', title: 'Buttons', entries: buttons },
  { id: 'options', title: 'Options', entries: options },
  { id: 'contacts', title: 'Lists of contacts', entries: contacts },
  { id: 'suggested', title: 'People paid last', entries: suggestedPayees },
  {
    id: 'search-bars',
    title: 'Search bars',
    entries: [...searchBars, ...historySearch, ...searches],
  },
  { id: 'images', title: 'Pictures', entries: images },
  { id: 'icons', title: 'Icons', entries: icons },
  { id: 'avatars', title: 'Avatars', entries: avatars },
  { id: 'cards', title: 'Cards', entries: cards },
  { id: 'special-cards', title: 'Special cards', entries: specialCards },
  { id: 'wallet', title: 'UPI Lite', entries: [...balanceCards, ...addMoney] },
  { id: 'styles', title: 'Server styles', entries: styles },
  { id: 'loaders', title: 'Animations', entries: loaders },
  { id: 'sheets', title: 'Sheets', entries: sheets },
  { id: 'pagers', title: 'Pagers', entries: pagers },
  { id: 'error-pages', title: 'Error pages', entries: errorPages },
  { id: 'error-sheets', title: 'Error sheets', entries: errorSheets },
  { id: 'feedback', title: 'Feedback', entries: feedback },
  { id: 'gauges', title: 'Credit score', entries: gauges },
  { id: 'own-code', title: 'Own code', entries: ownCode },
  { id: 'waiting', title: 'Waiting', entries: waiting },
  { id: 'forms', title: 'Forms', entries: [...forms, ...filters] },
  { id: 'amounts', title: 'Amounts', entries: [...amounts, ...accountChoices] },
  { id: 'payment-ends', title: 'Ends of payments', entries: [...overlays, ...declines] },
  { id: 'receipts', title: 'Receipts', entries: receipts },
  { id: 'plans', title: 'Recharge plans', entries: [...plans, ...planPicker] },
  { id: 'history', title: 'History', entries: history },
  { id: 'statement', title: 'Statement', entries: statement },
  { id: 'sim-selection', title: 'SIM cards', entries: simSelection },
  { id: 'scanner', title: 'Scanner', entries: scanner },
  { id: 'scan-windows', title: 'Scanner windows', entries: scanWindows },
  { id: 'page-loader', title: 'Page loader', entries: pageLoader },
  { id: 'benchmark', title: 'Speed', entries: benchmark },
];

import type { SearchWidgetData } from '@/network/wire/search';
import type { ImageValue } from '@/network/wire/value';
import type { Widget } from '@/network/wire/widget';
import { action } from '../builders/action.ts';
import { widget } from '../builders/page.ts';
import { card, iconPicture, picture, richText, type Card } from '../builders/widgets.ts';

/**
 * The name, code and badge of each bank where an account can be linked. The app has no badges for
 * other codes.
 */
const banks = [
  ['Airtel Payments Bank', '990288', 'airtel-paymentsbank'],
  ['AU Small Finance Bank', '608088', 'au-bank'],
  ['Axis Bank', '607153', 'axis'],
  ['Bank of Baroda', '606985', 'bank-ofbaroda'],
  ['Bank of India', '508505', 'bank-ofindia'],
  ['Bank of Maharashtra', '607387', 'bank-ofmaharastra'],
  ['Canara Bank', '508532', 'canara-bank'],
  ['Central Bank of India', '600074', '600074'],
  ['Citibank', '607485', 'citi-bank'],
  ['City Union Bank', '608032', '608032'],
  ['CSB Bank', '175018', 'csb-bank'],
  ['DCB Bank', '608087', '608087'],
  ['Dhanlaxmi Bank', '612353', '612353'],
  ['Equitas Small Finance Bank', '652922', '652922'],
  ['HDFC Bank', '607152', 'hdfc'],
  ['HSBC Bank', '999999', 'hsbc-bank'],
  ['ICICI Bank', '508534', 'icici-bank'],
  ['IDBI Bank', '607095', 'idbi-bank'],
  ['IDFC Bank', '608116', 'idfc-bank'],
  ['Indian Bank', '170063', 'indian-bank'],
  ['IndusInd Bank', '175019', 'induslnd-bank'],
  ['Jio Payments Bank', '607884', 'jio-paymentsbank'],
  ['Karnataka Bank', '607270', 'karnataka-bank'],
  ['Kotak Bank', '607420', 'kotak'],
  ['Punjab & Sind Bank', '607087', 'punjab-_sindbank'],
  ['Punjab National Bank', '508568', 'punjab-nationalbank'],
  ['RBL Bank', '175021', 'rbl-bank'],
  ['Standard Chartered Bank', '607394', 'standard-charteredbank'],
  ['State Bank of India', '508548', 'sbi'],
  ['Ujjivan Small Finance Bank', '508991', 'ujjivan-smallfinancebank'],
  ['Union Bank', '508500', 'union-bank'],
  ['Yes Bank', '607223', 'yes-bank'],
] as const;

const badgeOf = (origin: string, badge: string, side = 32) =>
  picture(origin, `banks/${badge}.webp`, { width: side, height: side });

/** The badge of a bank. Banks that aren't in the list get a plain drawing. */
export function bankBadge(origin: string, bankCode: string | undefined): ImageValue {
  const badge = banks.find(([, code]) => code === bankCode)?.[2];
  return badge ? badgeOf(origin, badge, 24) : iconPicture(origin, 'upi_accounts/base_bank.png');
}

const popular = ['508548', '607152', '508534', '607153', '607420', '606985'];

/** Cards for the banks that most people use. A tap links an account at the bank. */
export const popularBanks = (origin: string, redirectAction: unknown): Card[] =>
  banks
    .filter(([, bankCode]) => popular.includes(bankCode))
    .map(([bankName, bankCode, badge]) =>
      card(
        bankName,
        undefined,
        action('DEV__LINK_ACCOUNT', { params: { bankName, bankCode, redirectAction } }),
        { icon: badgeOf(origin, badge) },
      ),
    );

/** A search for a bank. Choosing one links an account there, and then runs `redirectAction`. */
export function bankSearch(
  origin: string,
  { redirectAction, viewType }: { redirectAction?: unknown; viewType?: string },
): Widget<SearchWidgetData> {
  const data: SearchWidgetData = {
    searchBar: {
      value: {
        searchIcon: iconPicture(origin, 'app/search.png'),
        searchHint: { text: 'Name of your bank' },
      },
    },
    dataProviders: [
      {
        type: 'PRE_FETCHED',
        searchAction: action('DEV__LINK_ACCOUNT'),
        searchValues: banks.map(([bankName, bankCode, badge]) => ({
          type: 'PrimitiveCard',
          title: { value: richText(bankName) },
          icon: badgeOf(origin, badge),
          requestContext: { bankName, bankCode, redirectAction },
        })),
      },
    ],
  };
  return widget('SEARCH_WIDGET', data, { viewType });
}

/*
 * Finds the badge of a bank by its code. The codes are written down grouped by picture and turned
 * once, on loading the module, into a map from code to image source. A missing or unlisted code
 * gets the default card image, so callers always have a source.
 */
import { cloudImage, staticImage } from '@/platform/assets/staticImage';

/** The badge of banks that have no picture here. */
export const DEFAULT_CARD_IMAGE = staticImage('upi_accounts/default_zeni_card.png');

/**
 * Each key is the file name under banks/, so its spelling is part of the path and can change only
 * together with the file.
 */
const bankCodesByPicture = {
  'au-bank': ['175012', '608088'],
  axis: ['175009', '607153'],
  'canara-bank': ['175006', '508532'],
  'csb-bank': ['175018'],
  hdfc: ['175001', '607152'],
  'icici-bank': ['175011', '508534'],
  'idfc-bank': ['175017', '608116'],
  'indian-bank': ['170063'],
  'induslnd-bank': ['175019'],
  kotak: ['175005', '607420'],
  'rbl-bank': ['175021'],
  sbi: ['652903', '508548', '111100'],
  'union-bank': ['170064', '508500'],
  'yes-bank': ['175010', '607223'],
  'bank-ofmaharastra': ['607387'],
  'bank-ofindia': ['508505'],
  'standard-charteredbank': ['607394'],
  'karnataka-bank': ['607270'],
  'punjab-_sindbank': ['607087'],
  'ujjivan-smallfinancebank': ['508991'],
  'idbi-bank': ['607095'],
  'bank-ofbaroda': ['175008', '606985'],
  'hsbc-bank': ['999999'],
  'airtel-paymentsbank': ['990288'],
  'jio-paymentsbank': ['607884'],
  'punjab-nationalbank': ['508568', '170058'],
  'citi-bank': ['607485'],
} as const;

/** The codes of banks whose pictures lie on the server, named after the code. */
const codesOnCloud = ['600074', '608032', '608087', '612353', '652922'];

/**
 * Codes "175001" and "607152" become two entries with the same picture. If a code were listed
 * twice, the later entry would win.
 */
const iconByBankCode: ReadonlyMap<string, string> = new Map([
  ...Object.entries(bankCodesByPicture).flatMap(([name, codes]) =>
    codes.map((code) => [code, staticImage(`banks/${name}.webp`)] as const),
  ),
  ...codesOnCloud.map((code) => [code, cloudImage(`banks/${code}.webp`)] as const),
]);

/** The badge of the bank with this code. */
export const getIconByBankCode = (bankCode = ''): string =>
  iconByBankCode.get(bankCode) ?? DEFAULT_CARD_IMAGE;

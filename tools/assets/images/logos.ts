import { box, circle } from '../geometry.ts';
import { line, mark, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { area, picture, place, stroke, text, type Picture } from './svg.ts';

const { deep, violet, ink, green, grey, white, red } = palette;

/** Pale backgrounds with strong text colours, so that neighbours in a list look different. */
const tints = {
  violet: ['#EBE9FE', '#4A1FB8'],
  blue: ['#D1E9FF', '#194185'],
  green: ['#D1FADF', '#05603A'],
  pink: ['#FCE7F6', '#9E165F'],
  orange: ['#FFEAD5', '#9C2A10'],
  red: ['#FEE4E2', '#912018'],
} as const;

type Tint = keyof typeof tints;

/** Plain letters in place of a company's real logo. */
function letters(initials: string, tint: Tint, ground: string): Picture {
  const [soft, strong] = tints[tint];
  const size = initials.length > 3 ? 15 : initials.length > 2 ? 18 : initials.length > 1 ? 22 : 26;
  const baseline = 24 + size * 0.335;
  return picture(
    48,
    48,
    area(ground, soft) + text(initials, 24, baseline, { size, color: strong, weight: 700 }),
    4,
  );
}

const disc = circle(24, 24, 24);
const tile = box(0, 0, 48, 48, 12);

function upi(x: number, baseline: number, size: number, color: string): string {
  return text('UPI', x, baseline, { size, color, weight: 700, anchor: 'start' });
}

function poweredBy(content: string): Picture {
  return picture(360, 40, content);
}

/** The app's logo in the middle of a square. `width` is that of the logo. */
function centredMark(side: number, width: number, color: string): string {
  const strokeWidth = 3.5;
  const scale = width / (11 + strokeWidth);
  return place(
    stroke(mark, color, strokeWidth),
    side / 2 - 12 * scale,
    side / 2 - 12 * scale,
    scale,
  );
}

export const logos: Record<string, Picture> = {
  'sbi.webp': letters('SBI', 'blue', disc),
  'hdfc.webp': letters('HD', 'red', disc),
  'airtel-paymentsbank.webp': letters('AP', 'pink', disc),
  'au-bank.webp': letters('AU', 'orange', disc),
  'kotak.webp': letters('KO', 'red', disc),
  'icici-bank.webp': letters('IC', 'orange', disc),
  'axis.webp': letters('AX', 'pink', disc),
  'bank-ofbaroda.webp': letters('BOB', 'orange', disc),
  'punjab-nationalbank.webp': letters('PNB', 'violet', disc),
  'yes-bank.webp': letters('YES', 'blue', disc),
  'canara_bank.webp': letters('CA', 'green', disc),
  'hsbc_bank.webp': letters('HS', 'violet', disc),

  'airtel.webp': letters('A', 'red', disc),
  'jio.webp': letters('J', 'blue', disc),
  'bsnl.webp': letters('B', 'green', disc),
  'mtnl.webp': letters('M', 'violet', disc),

  'rechargeAirtelLogo.webp': letters('A', 'red', tile),
  'rechargeJioLogo.webp': letters('J', 'blue', tile),
  'rechargeViLogo.webp': letters('Vi', 'pink', tile),
  'rechargeBSNLLogo.webp': letters('B', 'green', tile),
  'rechargeMTNLLogo.webp': letters('M', 'violet', tile),

  'powered_by_upi.webp': poweredBy(
    text('Powered by', 105, 25, { size: 13, color: grey, weight: 500, anchor: 'start' }) +
      upi(174, 26, 19, ink) +
      stroke('M213 11v18', grey, 1) +
      text('RuPay', 222, 26, { size: 19, color: ink, weight: 700, anchor: 'start' }),
  ),
  'powered_by_upi_non_rupay_logo.webp': poweredBy(
    text('Powered by', 129, 25, { size: 13, color: grey, weight: 500, anchor: 'start' }) +
      upi(198, 26, 19, ink),
  ),
  'non_powered_by_upi_logo.webp': poweredBy(
    upi(126, 26, 19, grey) +
      stroke('M165 11v18', grey, 1) +
      text('RuPay', 174, 26, { size: 19, color: grey, weight: 700, anchor: 'start' }),
  ),
  'LogoMarkWithTitle.webp': picture(
    129,
    43,
    area(box(4, 4, 35, 35, 10), violet) +
      place(stroke(mark, white, 4), 9.5, 9.5, 1) +
      area(circle(37, 7, 4.5), green) +
      text('Kavora', 47, 30, { size: 25, color: deep, weight: 700, anchor: 'start' }),
    4,
  ),

  // Android paints every part of a small icon that isn't transparent in a single colour.
  'ic_notification.png': picture(24, 24, stroke(mark, white, 3.5), 4),
  'app_logo.png': picture(64, 64, place(stroke(mark, violet, 3.5), 0, 0, 64 / 24), 4),

  // iOS rounds the corners itself, and doesn't accept an icon with transparent parts.
  'app_icon.png': picture(
    128,
    128,
    area(box(0, 0, 128, 128), violet) + centredMark(128, 70, white),
    8,
  ),
  // Android launchers cut their own shape out of it. Only the inner 66 of 108 units are always
  // visible.
  'app_icon_foreground.png': picture(108, 108, centredMark(108, 40, white), 4),
  'start_picture.png': picture(96, 96, centredMark(96, 72, violet), 4),
};

/** Stands for a bank whose picture the server names by the bank's code. */
function bankBuilding(tint: Tint): Picture {
  const [soft, strong] = tints[tint];
  return picture(48, 48, area(disc, soft) + place(area(solid.bank, strong), 12, 11.5), 4);
}

const flash = picture(
  48,
  48,
  area(disc, palette.mist) + place(area(solid.flash, violet), 8.4, 8.4, 1.3),
  4,
);

/** A label beside an amount: two arrows in a ring, and a word. */
const autopay = picture(
  78,
  19,
  area(box(0, 0, 78, 19, 9.5), tints.violet[0]) +
    place(stroke(line.refresh, violet, 2.4), 6, 3.5, 0.5) +
    text('Autopay', 45.5, 13.4, { size: 11.5, color: tints.violet[1], weight: 600 }),
  4,
);

/** A small badge at the bottom of an avatar. The app draws it on a white rectangle. */
const upiLite = picture(
  30,
  11,
  text('UPI Lite', 15, 8, { size: 7, color: violet, weight: 700 }),
  6,
);

/** A declined banknote. It has no background of its own, because the app draws one. */
const declined = picture(
  48,
  48,
  place(
    stroke(`${box(2.5, 6, 19, 12, 2.5)}M9.8 9.8l4.4 4.4M14.2 9.8l-4.4 4.4`, red, 1.9),
    10.8,
    10.8,
    1.1,
  ),
  4,
);

const glyph = (outline: string, color: string): Picture =>
  picture(24, 24, stroke(outline, color, 1.75), 4);

/** An extra of a recharge plan, such as music: an icon on a pale tile. */
function benefit(tint: Tint, outline: string): Picture {
  const [soft, strong] = tints[tint];
  return picture(
    48,
    48,
    area(tile, soft) + place(stroke(outline, strong, 1.75), 10.8, 10.8, 1.1),
    4,
  );
}

/** Pictures that only the server has. The development backend serves them. */
export const hostedLogos: Record<string, Picture> = {
  'vi.webp': letters('Vi', 'pink', disc),

  'csb-bank.webp': letters('CSB', 'red', disc),
  'idfc-bank.webp': letters('ID', 'red', disc),
  'indian-bank.webp': letters('IN', 'blue', disc),
  'induslnd-bank.webp': letters('IB', 'orange', disc),
  'rbl-bank.webp': letters('RBL', 'blue', disc),
  'union-bank.webp': letters('UB', 'red', disc),
  'bank-ofmaharastra.webp': letters('BM', 'blue', disc),
  'bank-ofindia.webp': letters('BOI', 'orange', disc),
  'standard-charteredbank.webp': letters('SC', 'green', disc),
  'karnataka-bank.webp': letters('KB', 'violet', disc),
  'punjab-_sindbank.webp': letters('PS', 'green', disc),
  'ujjivan-smallfinancebank.webp': letters('UJ', 'green', disc),
  'idbi-bank.webp': letters('IDB', 'green', disc),
  'jio-paymentsbank.webp': letters('JP', 'blue', disc),
  'citi-bank.webp': letters('CI', 'blue', disc),

  '600074.webp': bankBuilding('violet'),
  '608032.webp': bankBuilding('blue'),
  '608087.webp': bankBuilding('green'),
  '612353.webp': bankBuilding('orange'),
  '652922.webp': bankBuilding('pink'),

  'zeni_upi_plus_icon.webp': flash,
  'upi_lite_forward_icon.webp': flash,
  'upi_lite_logo.webp': upiLite,
  'autopay_transaction.webp': autopay,
  'history_cashback.webp': letters('%', 'green', disc),
  'buisness_decline_bs.webp': declined,
  'refresh.webp': glyph(line.refresh, violet),
  'alert-square-black.webp': glyph(line.alertSquare, ink),

  'benefit_films.webp': benefit('violet', `${box(3, 5, 18, 14, 2.5)}M7.5 5v14M16.5 5v14M3 12h18`),
  'benefit_music.webp': benefit(
    'pink',
    `M9 17.5V5.5l10-2v12${circle(6.5, 17.5, 2.5)}${circle(16.5, 15.5, 2.5)}`,
  ),
  'benefit_gift.webp': benefit('green', line.gift),

  'bill_gas.webp': glyph(
    'M12 3c.6 3.2 5.8 5.6 5.8 10.8a5.8 5.8 0 0 1-11.6 0c0-2.4 1.2-3.8 2.2-5 .3 1.4 1 2.2 1.9 2.5C10 8.4 10.4 5 12 3zM12 19.6a2.3 2.3 0 0 1-2.3-2.3c0-1.5 1.3-2.2 2.3-3.6 1 1.4 2.3 2.1 2.3 3.6A2.3 2.3 0 0 1 12 19.6z',
    tints.orange[1],
  ),
  'bill_water.webp': glyph(
    'M12 3.2c3 3.7 6.2 7 6.2 11a6.2 6.2 0 0 1-12.4 0c0-4 3.2-7.3 6.2-11zM9 14.5a3 3 0 0 0 3 3',
    tints.blue[1],
  ),
  'bill_broadband.webp': glyph(
    `${box(3, 13.5, 18, 6.5, 2)}M7 16.8v.01M10.5 16.8v.01M12 13.5V10.5M8.8 8a4.6 4.6 0 0 1 6.4 0M6.2 5.2a8.4 8.4 0 0 1 11.6 0`,
    tints.violet[1],
  ),
  'bill_fastag.webp': glyph(
    `M4 12.5 5.8 7.4A2 2 0 0 1 7.7 6h8.6a2 2 0 0 1 1.9 1.4L20 12.5${box(3, 12.5, 18, 5, 1.8)}M6 17.5v2M18 17.5v2M6.8 15v.01M17.2 15v.01`,
    tints.green[1],
  ),
};

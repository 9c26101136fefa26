import { box, circle, sparkle } from '../geometry.ts';
import { line, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import {
  badge,
  bars,
  cloud,
  coin,
  ground,
  magnifier,
  paymentCard,
  phone,
  portrait,
  sheet,
} from './motifs.ts';
import { area, gradient, picture, place, stroke, text, type Picture } from './svg.ts';

const { deep, violet, iris, lilac, mist, white, green, red, amber, grey, success } = palette;

const wifi = 'M-30 -12a44 44 0 0 1 60 0M-19 2a27 27 0 0 1 38 0M-8.5 15a12 12 0 0 1 17 0';

function signalBars(x: number, y: number, lit: number): string {
  return [14, 25, 37, 50]
    .map((height, bar) =>
      area(box(x + bar * 17, y - height, 12, height, 4), bar < lit ? violet : lilac),
    )
    .join('');
}

/** A sheet of paper under a magnifying glass, for the different states of a search. */
function searchState(width: number, inside: string): Picture {
  const left = (width - 130) / 2;
  return picture(
    width,
    156,
    ground(width / 2, 76, 62) +
      sheet(left + 30, 26, 64, 86, 4) +
      magnifier(left + 86, 92, 21, inside),
  );
}

const nothing = stroke('M80 92h12', violet, 4.5);

export const illustrations: Record<string, Picture> = {
  'no_internet.webp': picture(
    200,
    200,
    ground(100, 98, 80) +
      phone(66, 38, 68, 122, place(stroke(wifi, lilac, 7), 34, 57, 0.72) + bars(18, 84, [32, 22])) +
      badge(134, 134, 19, red, line.cross),
  ),
  'low_connectivity.webp': picture(
    200,
    200,
    ground(100, 98, 80) +
      cloud(48, 44, 1.25, white) +
      place(signalBars(0, 0, 2), 74, 110, 0.8) +
      stroke('M60 138h80', lilac, 5) +
      stroke('M60 138h26', green, 5) +
      badge(146, 118, 16, amber, 'M12 5.5v8M12 18.5v.01'),
  ),
  'device_binding_exceeded.webp': picture(
    156,
    214,
    ground(78, 106, 72) +
      phone(38, 36, 80, 142, place(signalBars(0, 0, 0), 17, 80, 0.74) + bars(18, 96, [44, 28])) +
      badge(116, 156, 19, red, line.cross),
  ),
  'threshold_exceeded.webp': picture(
    200,
    200,
    ground(100, 98, 80) +
      place(area(solid.bank, deep), 44, 38, 4.7) +
      badge(142, 134, 21, amber, 'M12 5.5v7l4.5 2.5'),
  ),
  'transaction_pending.webp': picture(
    120,
    120,
    ground(60, 58, 48) + coin(56, 56, 29) + badge(83, 80, 14, amber, 'M12 5.5v7l4.5 2.5'),
  ),
  'login_cvp.webp': picture(
    360,
    600,
    area(circle(180, 330, 156), mist) +
      text('Pay anyone,', 180, 52, { size: 34, color: deep, weight: 700 }) +
      text('in a moment', 180, 90, { size: 34, color: violet, weight: 700 }) +
      place(
        phone(
          0,
          0,
          84,
          168,
          area(box(10, 20, 64, 44, 8), violet) +
            coin(42, 42, 13) +
            bars(12, 76, [60, 44, 60, 36]) +
            area(box(12, 134, 60, 18, 9), green) +
            stroke('M36 143l4 4 8-8', deep, 2.8),
        ),
        90,
        145,
        2.15,
      ) +
      place(paymentCard(120, deep, green), 214, 226, 1, -8) +
      portrait(76, 258, 27, iris) +
      portrait(300, 396, 23, violet) +
      badge(64, 420, 22, success, line.tick) +
      area(sparkle(312, 178, 14), iris) +
      area(sparkle(44, 184, 9), green),
    2,
  ),
  'sms_search.webp': picture(
    200,
    200,
    ground(100, 98, 80) +
      phone(
        58,
        36,
        70,
        126,
        area(box(10, 24, 42, 18, 7), lilac) +
          area(box(22, 48, 38, 18, 7), violet) +
          area(box(10, 72, 46, 18, 7), lilac),
      ) +
      magnifier(128, 118, 23, place(area(solid.messageText, violet), 116, 106, 1)),
  ),
  'ContactSyncInProgress.webp': picture(
    172,
    150,
    ground(86, 74, 62) +
      phone(
        58,
        22,
        56,
        104,
        bars(20, 26, [26, 18, 26, 18, 26]) +
          [28.5, 50.5].map((y) => area(circle(12, y, 4), green)).join(''),
      ) +
      portrait(42, 60, 17, iris) +
      portrait(132, 50, 14, violet) +
      badge(122, 104, 17, success, line.refresh),
  ),
  'empty_state.webp': searchState(140, ''),
  'search_state.webp': searchState(
    130,
    [78, 86, 94].map((x, dot) => area(circle(x, 92, 2.8), dot ? iris : violet)).join(''),
  ),
  'error_state.webp': searchState(130, nothing),
  'noResultIcon.webp': picture(
    131,
    150,
    ground(65, 72, 58) + sheet(34, 24, 62, 84, 4) + badge(93, 100, 17, grey, 'M7 12h10'),
  ),
  'docSearchIcon.webp': picture(
    112,
    125,
    ground(56, 60, 48) + sheet(27, 18, 54, 72, 3) + magnifier(74, 78, 17),
  ),
  'rechargeContactPageBanner.webp': picture(
    328,
    120,
    gradient(
      'banner',
      [
        [0, violet],
        [1, deep],
      ],
      20,
    ) +
      area(box(0, 0, 328, 120, 16), 'url(#banner)') +
      area(circle(268, 60, 74), white, 0.07) +
      area(circle(268, 60, 48), white, 0.08) +
      text('Recharge in seconds', 20, 54, {
        size: 22,
        color: white,
        weight: 700,
        anchor: 'start',
      }) +
      text('Any Indian number', 20, 78, {
        size: 14,
        color: lilac,
        weight: 500,
        anchor: 'start',
      }) +
      phone(240, 16, 54, 92, place(area(solid.flash, violet), 11, 28, 1.35)) +
      coin(296, 84, 14) +
      area(sparkle(228, 32, 8), green),
  ),
};

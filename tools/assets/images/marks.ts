import { circle } from '../geometry.ts';
import { line, solid } from '../icons/glyphs.ts';
import { palette } from '../palette.ts';
import { area, gradient, picture, place, stroke, type Picture } from './svg.ts';

const { ink, violet, iris, lilac, mist, white, grey, greyTint, success } = palette;

const incoming = 'M18 6 6 18M6 8v10h10';
const outgoing = 'M6 18 18 6M8 6h10v10';

function glyph(outline: string, color: string, width = 1.75): Picture {
  return picture(24, 24, stroke(outline, color, width), 4);
}

function arrow(outline: string, color: string): Picture {
  return glyph(outline, color, 2.5);
}

function infoCircle(color: string): Picture {
  return glyph(`${circle(12, 12, 9)}M12 11.2v5M12 7.8v.01`, color);
}

/** The knob of a swipe button. Its arrow points in the direction of the swipe. */
function swipeKnob(from: string, to: string, arrows: string): Picture {
  return picture(
    56,
    56,
    gradient('knob', [
      [0, from],
      [1, to],
    ]) +
      area(circle(28, 28, 28), 'url(#knob)') +
      stroke('M19 19l9 9-9 9', arrows, 3.5, 0.55) +
      stroke('M29 19l9 9-9 9', arrows, 3.5),
  );
}

export const marks: Record<string, Picture> = {
  'IncomingArrowWhite.png': arrow(incoming, white),
  'IncomingArrowGreen.png': arrow(incoming, palette.success),
  'IncomingArrowRed.png': arrow(incoming, palette.red),
  'IncomingArrowPink.png': arrow(incoming, palette.pink),
  'OutgoingArrowWhite.png': arrow(outgoing, white),
  'OutgoingArrowRed.png': arrow(outgoing, palette.red),
  'OutgoingArrowOrange.png': arrow(outgoing, palette.amber),
  'OutgoingArrowBlue.png': arrow(outgoing, violet),

  // The names tell the colour of the button below: white while no filter is set, otherwise blue.
  'filterSettingsWhite.webp': glyph(line.sliders, ink),
  'bluefilter.webp': glyph(line.sliders, white),
  'filterDisabled.webp': glyph(line.sliders, grey),
  'filterRemoveIcon.webp': glyph(line.cross, white, 2.25),
  'crossMarkCircle.webp': glyph(`${circle(12, 12, 9)}M9 9l6 6M15 9l-6 6`, ink),
  'editButton.webp': glyph(line.edit, violet),

  'upiLitePaymentIcon.webp': picture(
    24,
    24,
    area(circle(12, 12, 12), mist) +
      `<g transform="translate(4.2 4.2) scale(.65)">${area(solid.flash, violet)}</g>`,
    4,
  ),
  'upiLiteRefreshIcon.webp': glyph(line.refresh, violet),
  'info_circle_light.webp': infoCircle(white),
  'info_circle_dark.webp': infoCircle(ink),
  'check_verified.webp': picture(
    24,
    24,
    area(solid.seal, success) + stroke(line.tick, white, 2),
    4,
  ),
  'swipe_enabled_wo_shadow.webp': swipeKnob(iris, violet, white),
  'swipe_disabled_wo_shadow.webp': swipeKnob(greyTint, lilac, white),
};

/** A white icon for the dark strip that announces an update of the app. */
const stripMark = (outline: string) =>
  picture(18, 18, place(stroke(outline, white, 2), 0, 0, 0.75), 4);

/** Small pictures that only the server has. */
export const hostedMarks: Record<string, Picture> = {
  'in_app_update_available.png': stripMark(`${circle(12, 12, 9)}M12 16.5v-9M8 11.3l4-4 4 4`),
  'in_app_update_downloading.png': stripMark(line.download),
  'in_app_update_downloaded.png': stripMark(`${circle(12, 12, 9)}${line.tick}`),
};

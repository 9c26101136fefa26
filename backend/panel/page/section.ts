import type { Phone } from '../../../src/native/simulated/phone.ts';
import { element } from './dom.ts';

/** One group of the panel's controls. */
export interface Section {
  title: string;
  /** The state that the section shows. When it changes, the section is drawn again. */
  shows: (phone: Phone) => unknown;
  draw: (phone: Phone) => Node[];
}

interface DrawnSection {
  view: HTMLElement;
  update: (phone: Phone) => void;
}

export function drawSection({ title, shows, draw }: Section): DrawnSection {
  const body = element('div', {});
  const view = element('section', {}, element('h2', {}, title), body);
  let drawn: { phone: Phone; shown: string } | undefined;

  function update(phone: Phone) {
    const shown = JSON.stringify(shows(phone));
    const isTyping = body.contains(document.activeElement) && isTextField(document.activeElement);
    // If a control were replaced while it is pressed, its click would be lost.
    const isPressed = body.matches(':active');
    if (isTyping || isPressed || (drawn?.phone === phone && drawn.shown === shown)) {
      return;
    }
    drawn = { phone, shown };
    body.replaceChildren(...draw(phone));
  }

  return { view, update };
}

function isTextField(target: Element | null): boolean {
  return target instanceof HTMLInputElement && target.type === 'text';
}

import type { ModuleName, SimulatedModule } from './defineModule';
import { noticeLook, overlayLook } from './overlayLook';
import { isInPage } from './phoneMemory';

/**
 * Opens a page or a sheet of the phone over the app, and returns a function that closes it. Above a
 * sheet, the app stays visible.
 */
export function openOverlay(
  ariaLabel: string,
  content: HTMLElement,
  leave = () => {},
  shape: 'page' | 'sheet' = 'page',
) {
  const page = create('dialog', { ariaLabel, className: `overlay ${shape}` });
  page.oncancel = (event) => {
    event.preventDefault();
    leave();
  };
  content.className ||= 'brief';
  page.append(create('style', { textContent: overlayLook }), content);
  document.body.append(page);
  page.showModal();
  const app = shape === 'page' ? document.getElementById('root') : null;
  // A phone doesn't draw an app that is completely covered.
  app?.style.setProperty('content-visibility', 'hidden');
  return () => {
    app?.style.removeProperty('content-visibility');
    page.remove();
  };
}

const NOTICE_MS = 4000;
let closeNotice = () => {};

/** Shows a short text of the phone above everything else. It takes no touches. */
export function showNotice(textContent: string): void {
  closeNotice();
  const notice = create('div', { role: 'status', className: 'notice', popover: 'manual' });
  notice.append(create('style', { textContent: noticeLook }), create('p', { textContent }));
  document.body.append(notice);
  notice.showPopover();
  const timer = setTimeout(() => closeNotice(), NOTICE_MS);
  closeNotice = () => {
    clearTimeout(timer);
    notice.remove();
    closeNotice = () => {};
  };
}

interface Titled {
  title: string;
  /** The content, which scrolls if it is too long. */
  body: Node[];
  /** Stays visible below the body. */
  foot?: HTMLElement;
}

/** Opens a page or a sheet with a title and a button that closes it. */
export function openTitled(
  ariaLabel: string,
  { title, body, foot }: Titled,
  leave: () => void,
  shape?: 'page' | 'sheet',
) {
  const view = create('div', { className: 'titled' });
  foot?.classList.add('foot');
  view.append(
    create('h1', { textContent: title }),
    group('body', ...body),
    ...(foot ? [foot] : []),
    Object.assign(button('✕', leave, 'close'), { ariaLabel: 'Close' }),
  );
  return openOverlay(ariaLabel, view, leave, shape);
}

/**
 * Draws an overlay for the part of a module's state that `pick` returns, and closes it when that
 * part is gone.
 */
export function drawWhile<State, Shown>(
  { whenChanged }: Pick<SimulatedModule<ModuleName, State>, 'whenChanged'>,
  pick: (state: State) => Shown | false | null,
  draw: (shown: Shown) => () => void,
): void {
  let close = () => {};
  whenChanged(({ state, before }) => {
    const shown = pick(state);
    if (shown !== pick(before)) {
      close();
      close = shown ? draw(shown) : () => {};
    }
  });
}

export function create<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<Omit<HTMLElementTagNameMap[Tag], 'style'>> = {},
): HTMLElementTagNameMap[Tag] {
  return Object.assign(document.createElement(tag), properties);
}

export function group(className: string, ...children: Node[]): HTMLElement {
  const made = create('div', { className });
  made.append(...children);
  return made;
}

export function button(
  textContent: string,
  onclick: () => void,
  className = '',
): HTMLButtonElement {
  return create('button', { type: 'button', textContent, onclick, className });
}

/** With this setting, the user chooses the result of each biometric prompt. */
export const ASK = 'ASK';

/** Shows the system's biometric prompt. In tests, nobody can answer it, so "ASK" means success. */
export function promptForBiometrics(answer: string): Promise<string> {
  if (answer !== ASK || !isInPage) {
    return Promise.resolve(answer === ASK ? 'AUTH_SUCCESS' : answer);
  }
  return new Promise((resolve) => {
    const choose = (text: string, result: string) =>
      button(text, () => {
        close();
        resolve(result);
      });
    const content = group(
      '',
      create('h1', { textContent: 'Unlock Payments' }),
      choose('Touch the sensor', 'AUTH_SUCCESS'),
      choose('Use a wrong finger', 'AUTH_FAILURE'),
      choose('Cancel', 'AUTH_CANCELLED'),
    );
    const close = openOverlay('Biometric prompt', content);
  });
}

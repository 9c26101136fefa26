import type { ModuleName, SimulatedModule } from './defineModule';
import { overlayLook } from './overlayLook';
import { isInPage } from './phoneMemory';

/**
 * Lays a page of the phone over the whole app, out of its reach; answers how to close it. A sheet
 * leaves the app in sight above it.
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
  // A phone doesn't draw an app that is covered.
  app?.style.setProperty('content-visibility', 'hidden');
  return () => {
    app?.style.removeProperty('content-visibility');
    page.remove();
  };
}

interface Titled {
  title: string;
  /** Scrolls where it is too long. */
  body: Node[];
  /** Stays in sight below the body. */
  foot?: HTMLElement;
}

/** The same with a title and "Close" above all else. */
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

/** Draws over the app what `pick` finds in a module's state, for as long as it is there. */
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

/** What the phone answers to every finger; "ASK" lets the person decide at each prompt. */
export const ASK = 'ASK';

/** The system's prompt for a finger or a face. In tests nobody is there to ask. */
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

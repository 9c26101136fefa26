import type { ModuleName, SimulatedModule } from './defineModule';
import { isInPage } from './phoneMemory';

const PAGE =
  'box-sizing:border-box;border:0;padding:24px;width:100%;height:100%;max-width:none;max-height:none';
const CONTENT = 'display:grid;gap:16px;max-width:360px;margin:auto;font:16px sans-serif';

/** Lays a page of the phone over the whole app, out of its reach; answers how to close it. */
export function openOverlay(ariaLabel: string, content: HTMLElement, leave = () => {}) {
  const page = create('dialog', PAGE, { ariaLabel });
  page.oncancel = (event) => {
    event.preventDefault();
    leave();
  };
  content.style.cssText = CONTENT;
  page.append(content);
  document.body.append(page);
  page.showModal();
  // A phone doesn't draw an app that is covered.
  const app = document.getElementById('root');
  app?.style.setProperty('content-visibility', 'hidden');
  return () => {
    app?.style.removeProperty('content-visibility');
    page.remove();
  };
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
  style: string,
  properties: Partial<Omit<HTMLElementTagNameMap[Tag], 'style'>> = {},
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties);
  made.style.cssText = style;
  return made;
}

export const CONTROL = 'font:inherit;padding:12px';

export function button(textContent: string, onclick: () => void): HTMLButtonElement {
  return create('button', CONTROL, { type: 'button', textContent, onclick });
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
    const content = create('div', '');
    content.append(
      create('strong', '', { textContent: 'Unlock Payments' }),
      choose('Touch the sensor', 'AUTH_SUCCESS'),
      choose('Use a wrong finger', 'AUTH_FAILURE'),
      choose('Cancel', 'AUTH_CANCELLED'),
    );
    const close = openOverlay('Biometric prompt', content);
  });
}

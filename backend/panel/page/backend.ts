import { button, choice, element, row } from './dom.ts';
import type { Section } from './section.ts';

/** Opened in the browser, it also shows what the backend was told and asked. */
const CONTROL = '/dev/control';

/** Each meets the app's next call in its own way. */
const nextAnswers = {
  ...Object.fromEntries([206, 401, 429, 433, 500].map((status) => [status, { status }])),
  Late: { delay: 10_000 },
  Slow: { delay: 20_000 },
  Lost: { drop: true },
};

const bindingModes = {
  WORKS: 'Works',
  NEVER_ENDS: 'Never ends',
  WAITS_FOR_CODE: 'Waits for the code',
};
type BindingMode = keyof typeof bindingModes;

export const backendSection: Section = {
  title: 'Backend',
  shows: () => undefined,
  draw: () => {
    const binding = bindingRow();
    return [
      row(
        'Next:',
        ...Object.entries(nextAnswers).map(([title, rule]) =>
          button(title, () => tell('POST', '/rules', { times: 1, ...rule }), 'The next answer'),
        ),
      ),
      row(
        'NPCI secrets:',
        button('No token', () => tell('PUT', '/npci', { tokenError: 'INVALID_TOKEN_CHALLENGE' })),
        button('Hold for 10 s', () => tell('PUT', '/npci', { lifetime: 10_000 })),
      ),
      binding.view,
      row(
        button('Outdate access tokens', () => tell('POST', '/outdate-tokens')),
        button('As usual again', () => {
          tell('DELETE', '/rules');
          tell('PUT', '/npci');
          binding.choose('WORKS');
        }),
        element('a', { href: CONTROL, target: '_blank' }, 'Its requests'),
      ),
    ];
  },
};

/** Has no buttons until the backend has said how it binds phones. */
function bindingRow() {
  const view = row('Binding:');
  const show = (mode: BindingMode) =>
    view.replaceChildren('Binding:', choice('Binding', bindingModes, mode, choose));

  function choose(mode: BindingMode) {
    tell('PUT', '/binding', { mode });
    show(mode);
  }

  void fetch(CONTROL)
    .then((answer) => answer.json())
    .then(({ bindingMode }: { bindingMode: BindingMode }) => show(bindingMode));
  return { view, choose };
}

function tell(method: string, path: string, body: object = {}): void {
  void fetch(CONTROL + path, { method, body: JSON.stringify(body) });
}

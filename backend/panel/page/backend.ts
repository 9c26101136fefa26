import { button, element, row } from './dom.ts';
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

export const backendSection: Section = {
  title: 'Backend',
  shows: () => undefined,
  draw: () => [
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
    row(
      button('Outdate access tokens', () => tell('POST', '/outdate-tokens')),
      button('As usual again', () => {
        tell('DELETE', '/rules');
        tell('PUT', '/npci');
      }),
      element('a', { href: CONTROL, target: '_blank' }, 'Its requests'),
    ),
  ],
};

function tell(method: string, path: string, body: object = {}): void {
  void fetch(CONTROL + path, { method, body: JSON.stringify(body) });
}

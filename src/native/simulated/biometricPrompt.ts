import { create, openOverlay } from './npci/overlay';
import { isInPage } from './phoneMemory';

/** What the phone answers to every finger; "ASK" lets the person decide at each prompt. */
export const ASK = 'ASK';

/** The system's prompt for a finger or a face. In tests nobody is there to ask. */
export function promptForBiometrics(answer: string): Promise<string> {
  if (answer !== ASK || !isInPage) {
    return Promise.resolve(answer === ASK ? 'AUTH_SUCCESS' : answer);
  }
  return new Promise((resolve) => {
    const choose = (text: string, result: string) =>
      create('button', '', {
        textContent: text,
        onclick: () => {
          close();
          resolve(result);
        },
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

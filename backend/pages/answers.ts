import { answersPage, sampleAnswers } from '../actions/sampleAnswers.ts';
import { action } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { slot } from '../builders/slot.ts';
import { click } from '../builders/tracking.ts';
import { widget } from '../builders/widget.ts';
import { hybridKey } from '../encryption/hybridForm.ts';
import type { PageSource } from './PageSource.ts';
import type { Action } from '@/network/wire/Action';
import type { ButtonValue } from '@/network/wire/ButtonValue';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';

/** A button for each sample answer, and one for each form that a call can have. */
export const answers: PageSource = {
  open: true,
  answer: ({ origin }) => {
    const { publicKey, keyId } = hybridKey();
    const toast = { sample: 'Show a message' };
    return page(answersPage, [
      slot(
        'forms',
        widget('BUTTON_LIST_WIDGET', {
          buttonList: [
            button('Ask in plain JSON', { params: toast }),
            button('Ask, encrypted for a key', {
              params: toast,
              encryption: { publicKey, keyId },
            }),
            button('Ask and hear in the symmetric form', {
              params: { ...toast, dexcEnabled: true },
            }),
          ],
        }),
      ),
      slot(
        'answers',
        widget('BUTTON_LIST_WIDGET', {
          buttonList: [
            ...Object.keys(sampleAnswers(origin)).map((sample) =>
              button(sample, { params: { sample } }),
            ),
            button('Log out', {}, 'KVLOGIN__LOGOUT'),
          ],
        }),
      ),
    ]);
  },
};

function button(
  title: string,
  options: Omit<Action, 'type'>,
  type = 'DEV__SAMPLE_ANSWER',
): RenderableComponent<ButtonValue> {
  const tracking = click(answersPage, 'AskForAnswer', 'BUTTON_LIST_WIDGET');
  return {
    value: { buttonViewType: 'OUTLINE', title },
    action: action(type, { tracking, ...options }),
  };
}

/*
 * Builds a page of buttons that each ask the server for an answer. The first group asks for the
 * same message in three forms, and the second has a button for each name in `sampleAnswers` and
 * one to log out. `asking` makes all of them; the name of the wanted sample travels in `params`.
 */
import type { Action } from '@/network/wire/action';
import { answersPage, sampleAnswers } from '../../actions/sampleAnswers.ts';
import type { PageSource } from '../../answers/sources.ts';
import { action } from '../../builders/action.ts';
import { page, click } from '../../builders/page.ts';
import { button, buttonSlot } from '../../builders/widgets.ts';
import { hybridKey } from '../../encryption/hybridForm.ts';

/** A button for each sample answer, and one for each way in which a call can be encoded. */
export const answers: PageSource = {
  open: true,
  answer: ({ origin }) => {
    const { publicKey, keyId } = hybridKey();
    const toast = { sample: 'Show a message' };
    return page(answersPage, [
      buttonSlot('forms', [
        asking('Ask in plain JSON', { params: toast }),
        asking('Ask, encrypted for a key', { params: toast, encryption: { publicKey, keyId } }),
        asking('Ask and hear in the symmetric form', { params: { ...toast, dexcEnabled: true } }),
      ]),
      buttonSlot('answers', [
        ...Object.keys(sampleAnswers(origin)).map((sample) =>
          asking(sample, { params: { sample } }),
        ),
        asking('Log out', {}, 'KVLOGIN__LOGOUT'),
      ]),
    ]);
  },
};

/**
 * `options` is spread after `tracking`, so a caller could replace the tracking. Only the button to
 * log out passes a `type`.
 */
function asking(title: string, options: Omit<Action, 'type'>, type = 'DEV__SAMPLE_ANSWER') {
  const tracking = click(answersPage, 'AskForAnswer', 'BUTTON_LIST_WIDGET');
  return button(title, action(type, { tracking, ...options }), { buttonViewType: 'OUTLINE' });
}

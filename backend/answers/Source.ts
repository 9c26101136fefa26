import type { User } from '../session/users.ts';

/** Answers one kind of question; unless it is open, only to a signed-in user. */
export type Source<Question, Answer> =
  | { open: true; answer: (question: Question & { user?: User }) => Answer }
  | { open?: false; answer: (question: Question & { user: User }) => Answer };

/** The answer, or the status of a refusal. */
export function ask<Question, Answer>(
  source: Source<Question, Answer> | undefined,
  question: Question,
  user: User | undefined,
): { answer: Answer } | { refusal: 401 | 404 } {
  if (!source) {
    return { refusal: 404 };
  }
  if (source.open) {
    return { answer: source.answer({ ...question, user }) };
  }
  return user ? { answer: source.answer({ ...question, user }) } : { refusal: 401 };
}

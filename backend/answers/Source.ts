import type { User } from '../session/users.ts';

/** Answers one kind of question; unless it is open, only to a signed-in user. */
export type Source<Question, Answer> =
  | { open: true; answer: (question: Question & { user?: User }) => Answer }
  | { open?: false; answer: (question: Question & { user: User }) => Answer };

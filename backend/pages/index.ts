import { answers } from './answers.ts';
import { design } from './design.ts';
import { homepage } from './homepage.ts';
import { login } from './login.ts';
import type { PageSource } from './PageSource.ts';

/** Every page by its path. */
export const pageSources: ReadonlyMap<string, PageSource> = new Map([
  ['/login', login],
  ['/homepage', homepage],
  ['/dev/answers', answers],
  ['/dev/design', design],
]);

import { createHash } from 'node:crypto';

/** A text that changes with the content: ids of single views of a page aside. */
export function version(content: unknown): string {
  const text = JSON.stringify(content, (key, value: unknown) =>
    key === 'iid' ? undefined : value,
  );
  return createHash('sha1').update(text).digest('hex').slice(0, 12);
}

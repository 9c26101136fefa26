/*
 * Wraps plain text as a typed value that options can style.
 */
import type { RichTextValue } from '@/network/wire/RichTextValue';

export function richText(text: string, options: Omit<RichTextValue, 'text'> = {}): RichTextValue {
  return { type: 'RichTextValue', text, ...options };
}

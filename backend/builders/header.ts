/*
 * Builds the titled block that a widget carries as its `header`.
 */
import type { HeaderValue } from '@/network/wire/HeaderValue';
import type { Widget } from '@/network/wire/Widget';

/** The heading of one widget. */
export function header(title: string, options: HeaderValue = {}): Widget['header'] {
  // A `style` in the options replaces the outer one whole, so the margin of 12 is lost unless
  // repeated.
  const style = { fontSize: 18, lineHeight: 26, fontWeight: 'semibold', color: '#1D2939' } as const;
  return {
    value: {
      type: 'HeaderValue',
      titleValue: { text: title, style },
      style: { marginBottom: 12 },
      ...options,
    },
  };
}

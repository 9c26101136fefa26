import type { Widget } from '@/network/wire/Widget';

export function widget<Data>(
  type: string,
  data: Data,
  options: Omit<Widget<Data>, 'type' | 'data'> = {},
): Widget<Data> {
  return { type, data, ...options };
}

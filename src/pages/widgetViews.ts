import type { ComponentType } from 'react';
import type { WidgetProps } from '@/network/wire/WidgetProps';

/** The data of each widget has the form that its own view reads. */
export type WidgetView = ComponentType<WidgetProps<never>>;

const views = new Map<string, WidgetView>();
const key = (type: string, viewType?: string) => (viewType ? `${type}:${viewType}` : type);

/** A feature brings the view of a widget type, or of one `viewType` of it. The first one stays. */
export function registerWidgetView(type: string, view: WidgetView, viewType?: string): void {
  const name = key(type, viewType);
  if (!views.has(name)) {
    views.set(name, view);
  }
}

/** The view for the exact variant, else for the type. */
export function findWidgetView(type?: string, viewType?: string): WidgetView | undefined {
  return type ? (views.get(key(type, viewType)) ?? views.get(type)) : undefined;
}

import type { Action } from './Action';

/** A displayed value and what a tap on it does. */
export interface RenderableComponent<Value> {
  value?: Value;
  action?: Action;
}

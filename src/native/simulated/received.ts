import { now } from '@/platform/chance/chance';
import { createSignal } from './signal';

/** What an outside service was told, in its own terms. */
export interface ReceivedEvent {
  service: string;
  type: string;
  name: string;
  attributes: Record<string, unknown>;
  /** Epoch milliseconds. */
  time: number;
}

const MOST_EVENTS = 2000;

/** Everything that outside services have received in this run, oldest first. */
export const received: ReceivedEvent[] = [];
export const whenReceived = createSignal<ReceivedEvent>();

/** Gives a service the means to note what it is told. */
export function receiverOf(service: string) {
  return async (type: string, name: string, attributes: Record<string, unknown> = {}) => {
    const event = { service, type, name, attributes: { ...attributes }, time: now() };
    received.push(event);
    received.splice(0, received.length - MOST_EVENTS);
    whenReceived.send(event);
  };
}

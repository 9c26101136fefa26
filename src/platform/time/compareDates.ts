import { now } from '@/platform/chance/chance';
import type { Time } from './isoDates';

/** Whether now lies between the two, both included. */
export function isDateInRange(start: Time, end: Time): boolean {
  return new Date(start).getTime() <= now() && now() <= new Date(end).getTime();
}

export function checkIfDateIsGreater(date: Time, other: Time): boolean {
  return new Date(date).getTime() > new Date(other).getTime();
}

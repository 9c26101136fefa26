/** Thrown by a call that is written over a library which knows no answer on this phone. */
export class NoAnswer extends Error {}

/** Thrown by a call in `native/phone` whose library can't tell: whoever else has the call is asked next. */
export class UnknownToLibrary extends Error {}

/**
 * A call in `native/phone` throws this error if its library has no answer. `nativeModule` then
 * tries the next module that has the call, such as the app's own native code.
 */
export class UnknownToLibrary extends Error {}

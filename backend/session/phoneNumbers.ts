/** A mobile number as people and phones write it, without the country's code; nothing if it is none. */
export function readMobileNumber(text: unknown): string | undefined {
  const digits = typeof text === 'string' ? text.replace(/\D/g, '') : '';
  return /^(?:0{0,2}91|0)?([6-9]\d{9})$/.exec(digits)?.[1];
}

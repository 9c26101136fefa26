/**
 * A caught value as JSON text for events. An `Error` written as it is gives "{}", so its name and
 * message are taken out; its stack stays behind, it may hold user data.
 */
export function errorText(error: unknown): string {
  if (error instanceof Error) {
    return JSON.stringify({ name: error.name, message: error.message });
  }
  try {
    return JSON.stringify(error) ?? String(error);
  } catch {
    return String(error);
  }
}

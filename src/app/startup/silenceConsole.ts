/** The console costs time and may show what is the user's alone. Events are the app's only log. */
export function silenceConsole(): void {
  const nothing = () => undefined;
  Object.assign(console, { log: nothing, info: nothing, error: nothing });
}

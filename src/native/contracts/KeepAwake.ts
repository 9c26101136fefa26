/** Whether the phone's screen may turn itself off. */
export interface KeepAwake {
  activate: () => Promise<void>;
  deactivate: () => Promise<void>;
}

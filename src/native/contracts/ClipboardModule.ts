export interface ClipboardModule {
  copyToClipboard: (text: string, showToast: boolean) => Promise<void>;
}

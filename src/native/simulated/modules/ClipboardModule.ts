/*
 * Keeps the last copied text, and lists the texts that were copied with a toast.
 */
import { defineModule } from '../defineModule';

export const clipboardModule = defineModule('ClipboardModule', {
  run: { text: '', toasts: [] as string[] },
  calls: (module) => ({
    copyToClipboard: async (text, showToast) => {
      const { toasts } = module.state;
      // Without a toast the old list is kept, and only the text changes.
      module.change({ text, toasts: showToast ? [...toasts, text] : toasts });
    },
  }),
});

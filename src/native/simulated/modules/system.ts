import { defineModule } from '../defineModule';
import { isInPage } from '../phoneMemory';

export const systemLauncher = defineModule('SystemLauncher', {
  calls: () => ({
    openUrl: async (url) => {
      if (isInPage) {
        window.open(url, '_blank', 'noopener');
      }
    },
    // The panel has the phone's settings.
    openAppSettings: async () => undefined,
  }),
});

export const systemBarModule = defineModule('SystemBarModule', {
  run: { hasDarkIcons: true, navigationBar: [] as unknown[] },
  calls: (module) => ({
    setStatusBarTheme: async (hasDarkIcons) => module.change({ hasDarkIcons }),
    changeNavigationBarColor: async (...navigationBar) => module.change({ navigationBar }),
  }),
});

export const keepAwake = defineModule('KeepAwake', {
  run: { isActive: false },
  calls: (module) => ({
    activate: async () => module.change({ isActive: true }),
    deactivate: async () => module.change({ isActive: false }),
  }),
});

export const qrScannerModule = defineModule('QRScannerModule', {
  run: { isVisible: false },
  calls: (module) => ({
    hideQRScanner: async () => module.change({ isVisible: false }),
    isQRScannerVisible: async () => module.state.isVisible,
  }),
});

/** Silent: the log of calls tells which sounds it was asked for. */
export const soundPlayer = defineModule('SoundPlayer', {
  calls: () => ({ play: async () => undefined }),
});

export const clipboardModule = defineModule('ClipboardModule', {
  run: { text: '', toasts: [] as string[] },
  calls: (module) => ({
    copyToClipboard: async (text, showToast) => {
      const { toasts } = module.state;
      module.change({ text, toasts: showToast ? [...toasts, text] : toasts });
    },
  }),
});

export const photoGallery = defineModule('PhotoGallery', {
  kept: { pictures: [] as string[] },
  calls: (module) => ({
    saveFile: async (address) => module.change({ pictures: [...module.state.pictures, address] }),
  }),
});

export const shareSheet = defineModule('ShareSheet', {
  calls: () => ({ open: async () => undefined, openSingle: async () => undefined }),
});

export const screenCapture = defineModule('ScreenCapture', {
  run: { isPrevented: false },
  calls: (module) => ({
    prevent: async () => module.change({ isPrevented: true }),
    allow: async () => module.change({ isPrevented: false }),
  }),
});

import type { ShareSheet } from '@/native/contracts/system';
import { systemName } from '@/native/systemName';
import { defineModule } from '../defineModule';
import { button, create, drawWhile, group, openTitled, showNotice } from '../overlays';
import { isInPage } from '../phoneMemory';

export const systemLauncher = defineModule('SystemLauncher', {
  calls: () => ({
    openUrl: async (url) => {
      if (isInPage) {
        window.open(url, '_blank', 'noopener');
      }
    },
    // The phone's settings are in the panel.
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

export const inAppReviewModule = defineModule('InAppReviewModule', {
  /** `answer` is the result of the next request for a rating. */
  kept: { answer: 'SUCCESS' as 'SUCCESS' | 'CLOSED' | 'ERROR' },
  calls: (module) => ({
    triggerInAppReview: async (onSuccess, onFailure) => {
      const { answer } = module.state;
      (answer === 'ERROR' ? onFailure : onSuccess)(answer);
    },
  }),
});

/** Plays nothing. The log of calls shows which sounds the app has requested. */
export const soundPlayer = defineModule('SoundPlayer', {
  calls: () => ({ play: async () => undefined }),
});

export const clipboardModule = defineModule('ClipboardModule', {
  run: { text: '' },
  calls: (module) => ({
    copyToClipboard: async (text) => {
      module.change({ text });
      if (isInPage) {
        // The browser may refuse this, but the simulated phone has the text all the same.
        await navigator.clipboard?.writeText(text).catch(() => undefined);
        // Since version 13, Android itself shows every copied text, whether the app wants a toast
        // or not.
        if (systemName === 'android') {
          showNotice(`Copied: ${text}`);
        }
      }
    },
  }),
});

export const photoGallery = defineModule('PhotoGallery', {
  /** The paths of the pictures, oldest first. Some of these files may not be pictures. */
  kept: { pictures: [] as string[] },
  calls: (module) => ({
    saveFile: async (address) =>
      module.change({ pictures: [...new Set([...module.state.pictures, address])] }),
  }),
});

type SharedContent = Parameters<ShareSheet['open']>[0] &
  Partial<Parameters<ShareSheet['openSingle']>[0]>;

interface Sheet {
  content: SharedContent;
  share: () => void;
  leave: () => void;
}

export const shareSheet = defineModule('ShareSheet', {
  run: {
    /** The open share sheet. */
    sheet: null as Sheet | null,
    /** Everything that was shared, oldest first. */
    shared: [] as SharedContent[],
  },
  calls: (module) => {
    function askUser(content: SharedContent): Promise<boolean> {
      module.state.sheet?.leave();
      return new Promise((resolve) => {
        const end = (isShared: boolean) => () => {
          module.change({ sheet: null });
          resolve(isShared);
        };
        module.change({ sheet: { content, share: end(true), leave: end(false) } });
      });
    }
    async function open(content: SharedContent): Promise<void> {
      // In tests, nobody can press a button, so everything is shared at once.
      if (isInPage && !(await askUser(content))) {
        throw new Error('User did not share');
      }
      module.change({ shared: [...module.state.shared, content] });
    }
    return { open, openSingle: open };
  },
});

if (isInPage) {
  drawWhile(shareSheet, ({ sheet }) => sheet, drawSheet);
}

function drawSheet({ content, share, leave }: Sheet): () => void {
  const { title, message, url, type, whatsAppNumber } = content;
  const body = [
    ...(url && !type ? [create('img', { src: url, alt: 'Picture' })] : []),
    ...(url && type ? [box(url.replace(/^.*\//, ''))] : []),
    ...(message ? [box(message)] : []),
    ...(whatsAppNumber ? [create('small', { textContent: `To ${whatsAppNumber}` })] : []),
  ];
  const foot = group('', button('Share', share, 'main'));
  return openTitled('Share sheet', { title, body, foot }, leave, 'sheet');
}

const box = (textContent: string) => create('p', { textContent, className: 'box' });

export const screenCapture = defineModule('ScreenCapture', {
  run: { isPrevented: false, preventions: 0 },
  calls: (module) => {
    const add = async (count: number) => {
      const preventions = Math.max(0, module.state.preventions + count);
      module.change({ preventions, isPrevented: preventions > 0 });
    };
    return { prevent: () => add(1), allow: () => add(-1) };
  },
});

import {
  CHAT_ACTION_EVENT,
  RESTORE_ID_EVENT,
  type ChatActionEvent,
  type FaqOptions,
} from '@/native/contracts/supportChat';
import { newId } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { button, CONTROL, create, drawWhile, openOverlay } from '../overlays';
import { isInPage } from '../phoneMemory';
import { chatNotificationPressed, showNotification } from './push';

/** What the service knows of who holds the phone. */
interface Visitor {
  firstName?: string;
  phone?: string;
  externalId?: string;
  /** Made with their first message. */
  restoreId?: string;
}

/** The chat's page, as far as the person who holds the phone sees it. */
interface Help {
  title: string;
  topics: string[];
  /** What they have written before, oldest first. */
  messages: string[];
  send: (message: string) => void;
  leave: () => void;
}

const topics = [
  { question: 'When does my money arrive?', tags: ['payments'] },
  { question: 'I paid the wrong person', tags: ['payments'] },
  { question: 'How do I change my UPI PIN?', tags: ['accounts'] },
  { question: 'How do I link another bank?', tags: ['accounts'] },
  { question: 'What is UPI Lite?', tags: ['wallet'] },
];

export const freshchatSdk = defineModule('FreshchatSdk', {
  kept: {
    visitor: {} as Visitor,
    /** What lies at the service, by restore id. */
    conversations: {} as Record<string, string[]>,
  },
  run: { help: null as Help | null },
  calls: (module) => {
    const messages = () => module.state.conversations[module.state.visitor.restoreId ?? ''] ?? [];

    function send(message: string): void {
      const { visitor, conversations } = module.state;
      const restoreId = visitor.restoreId ?? newId();
      module.change({
        visitor: { ...visitor, restoreId },
        conversations: { ...conversations, [restoreId]: [...messages(), message] },
      });
      module.raise(CHAT_ACTION_EVENT, { userAction: 'MESSAGE_SENT' } satisfies ChatActionEvent);
      if (!visitor.restoreId) {
        module.raise(RESTORE_ID_EVENT);
      }
    }

    return {
      start: async () => undefined,
      // Without an id to restore, whoever is known here stays until the reset.
      identifyUser: async (externalId, restoreId) => {
        const { visitor, conversations } = module.state;
        const restored = Object.hasOwn(conversations, restoreId) ? restoreId : visitor.restoreId;
        module.change({ visitor: { ...visitor, externalId, restoreId: restored } });
        return restored ?? null;
      },
      setUser: async (user) => module.change({ visitor: { ...module.state.visitor, ...user } }),
      getUser: async () => module.state.visitor,
      resetUser: async () => module.change({ visitor: {}, help: null }),
      restoreUserWithIdToken: async () => undefined,
      setUserWithIdToken: async () => undefined,
      getUserIdTokenStatus: async () => 'TOKEN_NOT_SET',
      showFAQs: async (options) =>
        module.change({
          help: {
            title: options?.filteredViewTitle ?? 'Help',
            topics: topicsFor(options),
            messages: messages(),
            send,
            leave: () => module.change({ help: null }),
          },
        }),
      setNotificationConfig: async () => undefined,
      isFreshchatNotification: async ({ source }) => source === 'freshchat_user',
      handlePushNotification: async ({ body }) =>
        showNotification({ title: 'Support has answered', body, shownBy: 'chat' }),
      setPushRegistrationToken: async () => undefined,
    };
  },
  secrets: {
    start: [0],
    restoreUserWithIdToken: [0],
    setUserWithIdToken: [0],
    setPushRegistrationToken: [0],
  },
});

export const freshChat = defineModule('FreshChat', {
  calls: () => ({ getFreshchatUuid: async () => 'simulated-chat-user' }),
});

function topicsFor({ tags }: Partial<FaqOptions> = {}): string[] {
  return topics
    .filter((topic) => !tags || topic.tags.some((tag) => tags.includes(tag)))
    .map(({ question }) => question);
}

// The service opens its page by itself.
chatNotificationPressed.listen(() => void freshchatSdk.calls.showFAQs());

if (isInPage) {
  drawWhile(freshchatSdk, ({ help }) => help, drawHelp);
}

function drawHelp({ title, topics: questions, messages, send, leave }: Help): () => void {
  const items = (texts: string[]) => texts.map((textContent) => create('li', '', { textContent }));
  const list = create('ul', 'margin:0');
  list.append(...items(questions));
  const chat = create('ul', 'margin:0;padding:0;list-style:none;overflow-wrap:anywhere', {
    ariaLabel: 'Conversation',
  });
  chat.append(...items(messages));
  const field = create('input', CONTROL, {
    ariaLabel: 'Message',
    placeholder: 'Write to us',
    required: true,
  });
  const form = create('form', 'display:grid;gap:8px', {
    onsubmit: (event: SubmitEvent) => {
      event.preventDefault();
      send(field.value);
      chat.append(...items([field.value]));
      field.value = '';
    },
  });
  form.append(field, create('button', CONTROL, { textContent: 'Send' }));
  const view = create('div', '');
  view.append(create('b', '', { textContent: title }), list, chat, form, button('Close', leave));
  return openOverlay('Support chat', view, leave);
}

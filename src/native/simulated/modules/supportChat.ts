import {
  CHAT_ACTION_EVENT,
  RESTORE_ID_EVENT,
  type ChatActionEvent,
  type FaqOptions,
} from '@/native/contracts/supportChat';
import { newId } from '@/platform/chance';
import { defineModule } from '../defineModule';
import { create, drawWhile, group, openTitled } from '../overlays';
import { isInPage } from '../phoneMemory';
import { surroundings } from '../surroundings';
import { chatNotificationPressed, showNotification } from './push';

/** The service's data about the user. */
interface Visitor {
  firstName?: string;
  phone?: string;
  externalId?: string;
  /** Created with the user's first message. */
  restoreId?: string;
}

interface Topic {
  question: string;
  answer: string;
  tags: string[];
}

/** The content of the chat's page. */
interface Help {
  title: string;
  topics: Topic[];
  /** The user's earlier messages, oldest first. */
  messages: string[];
  send: (message: string) => void;
  leave: () => void;
}

const topics: Topic[] = [
  {
    question: 'When does my money arrive?',
    answer:
      'Mostly within seconds. If a payment stays pending, your bank settles it or returns the money.',
    tags: ['payments'],
  },
  {
    question: 'I paid the wrong person',
    answer: 'A UPI payment can’t be taken back. Ask the person to return it, or write to us below.',
    tags: ['payments'],
  },
  {
    question: 'Who may know my UPI PIN?',
    answer:
      'Nobody but you. It is only for paying and for seeing your balance, never for getting money.',
    tags: ['accounts'],
  },
  {
    question: 'How do I link another bank?',
    answer: 'Open “Bank accounts” on the home page, and add your bank there.',
    tags: ['accounts'],
  },
  {
    question: 'What is zeniUPI Plus?',
    answer: 'A small balance on your phone that pays without your UPI PIN.',
    tags: ['wallet'],
  },
];

export const freshchatSdk = defineModule('FreshchatSdk', {
  kept: {
    visitor: {} as Visitor,
    /** The messages that the service has stored for each restore id. */
    conversations: {} as Record<string, string[]>,
  },
  run: { help: null as Help | null },
  // The page only works in a browser.
  isInBuild: () => surroundings !== 'phone',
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
      // Without a valid restore id, the conversation of the current user stays until `resetUser`.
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

function topicsFor({ tags }: Partial<FaqOptions> = {}): Topic[] {
  return topics.filter((topic) => !tags || topic.tags.some((tag) => tags.includes(tag)));
}

// A tap on a notification of the chat opens its page without the app.
chatNotificationPressed.listen(() => void freshchatSdk.calls.showFAQs());

if (isInPage) {
  drawWhile(freshchatSdk, ({ help }) => help, drawHelp);
}

function drawHelp({ title, topics: questions, messages, send, leave }: Help): () => void {
  const chat = create('ul', { ariaLabel: 'Conversation' });
  const add = (text: string) => chat.append(create('li', { textContent: text }));
  messages.forEach(add);
  const field = create('input', {
    ariaLabel: 'Message',
    placeholder: 'Write to us',
    required: true,
  });
  const form = create('form', {
    onsubmit: (event: SubmitEvent) => {
      event.preventDefault();
      send(field.value);
      add(field.value);
      field.value = '';
      chat.scrollIntoView({ block: 'end' });
    },
  });
  form.append(field, create('button', { textContent: 'Send', className: 'main' }));
  const body = [group('', ...questions.map(drawTopic)), chat];
  return openTitled('Support chat', { title, body, foot: form }, leave);
}

function drawTopic({ question, answer }: Topic): HTMLElement {
  const topic = create('details');
  topic.append(create('summary', { textContent: question }), create('p', { textContent: answer }));
  return topic;
}

import { APP_LINK_EVENT, type AppLinkEvent } from '@/native/contracts/appEntries';
import { HANDSHAKE_EVENT, PARTNER_CLOSED_EVENT } from '@/native/contracts/partnerCards';
import { defineModule } from '../defineModule';
import { button, create, drawWhile, group, openTitled } from '../overlays';
import { isInPage } from '../phoneMemory';
import { surroundings } from '../surroundings';
import { appLinks } from './appEntries';

/** The content of the partner's page, which covers the app. */
interface PartnerPage {
  /** The screen from the link, if a link has opened the page. */
  place?: string;
  greeting: string;
  pay: () => void;
  leave: () => void;
}

const PAYMENT = 'upi://pay?pa=cards@kavora&am=500&usw-pc=KVRA';

export const upswingSdkModule = defineModule('UpswingSdkModule', {
  kept: {
    /** The user who is signed in at the partner. */
    user: null as string | null,
    doDetailsFail: false,
  },
  run: { page: null as PartnerPage | null },
  // The page only works in a browser.
  isInBuild: () => surroundings !== 'phone',
  calls: (module) => {
    function greet(greeting: string) {
      const { page } = module.state;
      module.change({ page: page && { ...page, greeting } });
    }
    function leave() {
      module.change({ page: null });
      module.raise(PARTNER_CLOSED_EVENT);
    }
    function pay() {
      leave();
      appLinks.raise(APP_LINK_EVENT, { url: PAYMENT } satisfies AppLinkEvent);
    }
    function open(place?: string) {
      const { user } = module.state;
      const greeting = user ? `Signed in: ${user}` : 'Signing in';
      module.change({ page: { place, greeting, pay, leave } });
      if (!user) {
        module.raise(HANDSHAKE_EVENT);
      }
    }
    return {
      invokeUpswing: async () => open(),
      initializeSdkViaDeepLink: async (deeplink) => open(deeplink.split('/').at(-1)),
      upswingSuccess: async (user) => {
        module.change({ user });
        greet(`Signed in: ${user}`);
      },
      upswingFailure: async () => greet('Could not sign in'),
      copyCardDetailOfUser: async () => {
        if (module.state.doDetailsFail) {
          throw new Error('No card details');
        }
        return '6521000000002003#1228';
      },
      logout: async () => module.change({ user: null }),
    };
  },
  secrets: { upswingSuccess: [0, 1] },
});

if (isInPage) {
  drawWhile(upswingSdkModule, ({ page }) => page, drawPage);
}

function drawPage(page: PartnerPage): () => void {
  return page.place === 'apply' ? drawInvitation(page) : drawCard(page);
}

/** For users who don't have the partner's card yet. */
function drawInvitation({ greeting, leave }: PartnerPage): () => void {
  const steps = [
    'Open a fixed deposit with the partner.',
    'You get a card whose limit is as high as your deposit.',
    'Pay shops with it by UPI.',
  ];
  const body = [
    create('h2', { textContent: 'How to get the card' }),
    ...steps.map((step, index) => create('p', { textContent: `${index + 1}. ${step}` })),
    create('small', { textContent: `${greeting}. In this demo the partner gives out no cards.` }),
  ];
  return openTitled('Partner cards', { title: 'Partner cards', body }, leave);
}

function drawCard({ place, greeting, pay, leave }: PartnerPage): () => void {
  const card = group(
    'card',
    create('b', { textContent: 'Partner card' }),
    create('small', { textContent: greeting }),
  );
  // Links contain names such as "offers" or "VIEW_PAYMENT_ENQUIRY".
  const screen = place?.toLowerCase().replaceAll('_', ' ');
  const body = [
    card,
    ...(screen ? [create('h2', { textContent: screen })] : []),
    create('p', {
      textContent:
        screen === 'offers'
          ? 'Pay a shop with this card, and you get extra cashback.'
          : 'Add money to your card from any of your bank accounts.',
    }),
  ];
  const foot = group('', button('Pay ₹500', pay, 'main'));
  return openTitled('Partner cards', { title: 'Partner cards', body, foot }, leave);
}

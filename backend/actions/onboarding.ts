import type { SimRecord } from '@/platform/device/simCards';
import type { ActionSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { openPage } from '../builders/answer.ts';
import { ACCOUNTS_PAGE, LINK_PAGE } from '../pages/bankAccounts.ts';
import { VERIFYING_PAGE } from '../pages/onboarding.ts';
import { beginBinding, BINDING_RECEIVER, cancelBinding } from '../session/binding.ts';

/** Has the phone send an SMS from the chosen SIM card. Its sender shows the number of that card. */
const bindSim: ActionSource = {
  answer: ({ state, user, params, isIOS }) => {
    const sims = Array.isArray(params.simInfoList) ? (params.simInfoList as SimRecord[]) : [];
    const chosen = sims.find(({ simSlotIndex }) => simSlotIndex === params.sim);
    // An iPhone reports no SIM cards. It sends the SMS from the card that its owner has set.
    if (!isIOS && !chosen?.ssid) {
      return { actionSuccess: false, errorMessage: 'There is no such SIM card' };
    }
    const bindingId = beginBinding(
      state,
      user,
      sims.map(({ number }) => number),
      chosen?.name,
    );
    return {
      actionSuccess: true,
      actionResponseContext: {
        type: 'CLIENT_SEND_MESSAGE',
        messageContent: `KVB ${bindingId}`,
        subscriptionId: chosen?.ssid,
        networkProvider: BINDING_RECEIVER,
        readMessageFromInbox: true,
        postExecuteAction: navigate(VERIFYING_PAGE, {
          params: { mode: 'clear', requestContext: { bindingId, pollingContext: {} } },
        }),
      },
    };
  },
};

/** The phone has stopped waiting to be bound. It also sends the reason, if it knows one. */
const giveUpBinding: ActionSource = {
  answer: ({ state, user, params }) => {
    cancelBinding(state, user, String(params.id));
    return { actionSuccess: true };
  },
};

const linkAccounts: ActionSource = {
  // Real banks take a while, too.
  delay: 2000,
  answer: () => openPage(LINK_PAGE, { mode: 'clear' }),
};

const selectAccount: ActionSource = { answer: () => openPage(ACCOUNTS_PAGE) };

/** The steps from choosing a SIM card to linking bank accounts. */
export const onboardingActions: readonly [string, ActionSource][] = [
  ['KVUPI__SIM_BINDING', bindSim],
  ['KVUPI__DEVICE_BINDING', giveUpBinding],
  ['KVUPI__AUTO_FETCH_AND_AUTO_LINK', linkAccounts],
  ['KVUPI__BANK_SELECT', selectAccount],
];

import type { CredDetails } from '@/network/wire/npci';
import type { ActionSource } from '../answers/sources.ts';
import { openPage, showMessage } from '../builders/answer.ts';
import { meera } from '../ledger/parties.ts';
import { WAITING_PAGE } from '../pages/dev/waiting.ts';
import { OPERATION_DONE_PAGE } from '../pages/operationDone.ts';
import { openGift } from '../rewards/gifts.ts';
import { askForCredential, takeCredential } from './credentials.ts';

const MUSIC = 'music@kavora';
const mandate = (verb: string): CredDetails => ({
  credType: ['mandate'],
  payeeAddr: MUSIC,
  note: `To ${verb} the autopay for ${MUSIC}`,
});
const request: CredDetails = {
  credType: ['collect'],
  payeeAddr: meera.vpa,
  payeeName: meera.name,
  txnAmount: '250.00',
};

/**
 * The actions that need a UPI PIN but move no money, with the text that each one's last page shows.
 */
const operations: Readonly<Record<string, [done: string, credDetails: CredDetails]>> = {
  KVUPI__ACCEPT_COLLECT_REQUEST_INIT: ['Request accepted', request],
  KVUPI__AUTOPAY_INIT: ['Autopay set up', mandate('set up')],
  KVUPI__AUTOPAY_APPROVE_INIT: ['Autopay approved', mandate('approve')],
  KVUPI__AUTOPAY_PAUSE_INIT: ['Autopay paused', mandate('pause')],
  KVUPI__AUTOPAY_UNPAUSE_INIT: ['Autopay resumed', mandate('resume')],
  KVUPI__AUTOPAY_REVOKE: ['Autopay cancelled', mandate('cancel')],
  KVUPI__AUTOPAY_UPDATE: ['Autopay changed', mandate('change')],
  KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT: [
    'UPI PIN set by Aadhaar',
    { credType: ['setMpin', 'aadhaar'], payeeAddr: 'bank@kavora' },
  ],
};

const FINISH = 'DEV__FINISH_OPERATION';

/**
 * Opens the gift of a payment, or the newest gift. This needs no PIN, but the user has to wait for
 * it.
 */
const redeem: ActionSource = {
  answer: ({ state, user, params: { paymentId } }) => {
    const payment = openGift(state, user, typeof paymentId === 'string' ? paymentId : undefined);
    if (!payment) {
      return showMessage('There is no gift to open', false);
    }
    user.records.openedGift = payment;
    return openPage(`${WAITING_PAGE}?for=Opening%20your%20gift`, {
      requestContext: { pollingContext: { pollingType: 'REDEMPTION' } },
    });
  },
};

export const operationActions: readonly [string, ActionSource][] = [
  ...Object.entries(operations).map(([type, [done, credDetails]]): [string, ActionSource] => [
    type,
    {
      answer: (call) =>
        askForCredential(call, {
          credDetails,
          next: FINISH,
          settle: () => openPage(`${OPERATION_DONE_PAGE}?what=${encodeURIComponent(done)}`),
        }),
    },
  ]),
  [FINISH, takeCredential],
  ['KVREWARDS__INITIATE_REDEMPTION', redeem],
];

import type { ActionSource } from '../answers/sources.ts';

/** Gives the app the data by which the card partner recognises the user. */
export const partnerHandshake: ActionSource = {
  answer: ({ user, params }) =>
    params.pci === user.accountId
      ? {
          actionSuccess: true,
          actionResponseContext: {
            type: 'KVCBC__UPSWING_INVOKE_SDK',
            ici: user.firstName || user.mobileNumber,
            gst: 'g1',
          },
        }
      : { actionSuccess: false },
};

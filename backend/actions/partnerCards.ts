import type { ActionSource } from '../answers/sources.ts';

/** Tells the card partner who the user is, as the app passes it on. */
export const introduceToPartner: ActionSource = {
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

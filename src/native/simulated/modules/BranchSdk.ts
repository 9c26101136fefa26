/*
 * Passes logged events to the receiver, with the name split off from the other attributes.
 */
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const receive = receiverOf('BranchSdk');

export const branchSdk = defineModule('BranchSdk', {
  calls: () => ({
    logEvent: ({ name, ...attributes }) => receive('event', name, attributes),
  }),
});

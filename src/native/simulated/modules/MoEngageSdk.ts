/*
 * Tells the receiver of each showInApp call, which carries no data.
 */
import { defineModule } from '../defineModule';
import { receiverOf } from '../received';

const receive = receiverOf('MoEngage');

export const moEngageSdk = defineModule('MoEngageSdk', {
  calls: () => ({ showInApp: () => receive('showInApp', '') }),
});

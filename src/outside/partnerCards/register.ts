/*
 * Makes the partner's cards reachable for the rest of the app through upcalls and action cases, as
 * a side effect of being imported.
 */
import { upcalls } from '@/platform/upcalls/upcalls';
import { registerActionCases } from '@/serverPages/actions/actionCases';
import { Upswing } from './Upswing';

upcalls.register('answerPartnerCardHandshake', (ici, gst) => Upswing.listen(ici, gst));
upcalls.register('openPartnerCards', () => Upswing.invoke());
upcalls.register('openPartnerCardLink', (action) => Upswing.initializeSdkViaDeeplink(action));

// The cases are loaded only when this function is called, so their names are listed here and must
// match the keys of `partnerCardCases`.
registerActionCases(
  [
    'KVCBC__UPSWING_TO_INVOKE_SDK',
    'CLIENT_UPSWING_INVOKE_DEEPLINKS',
    'CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN',
  ],
  async () => (await import('./partnerCardCases')).partnerCardCases,
);

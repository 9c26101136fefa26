import type { PageSource } from '../answers/sources.ts';
import { action, navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';

/** UPI needs the user's SIM card; here a button stands for binding it. */
export const onboarding: PageSource = {
  answer: ({ user }) =>
    page({ pn: 'SimSelect', pgid: 'sim_select' }, [
      titleSlot('Activate UPI', `Pay from your bank account, ${user.firstName}`),
      buttonSlot('activate', [button('Activate', action('DEV__ACTIVATE_UPI'))]),
      buttonSlot('later', [
        button('Later', navigate('/homepage', { params: { mode: 'clear' } }), {
          buttonViewType: 'OUTLINE',
        }),
      ]),
    ]),
};

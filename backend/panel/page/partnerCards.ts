import { row, toggle } from './dom.ts';
import type { Section } from './section.ts';

/** Shows who is signed in at the card partner, and can make the card details fail. */
export const partnerCardSection: Section = {
  title: 'Partner cards',
  shows: ({ modules: { UpswingSdkModule } }) => [
    UpswingSdkModule.state.user,
    UpswingSdkModule.state.doDetailsFail,
  ],
  draw: ({ modules: { UpswingSdkModule } }) => {
    const { user, doDetailsFail } = UpswingSdkModule.state;
    return [
      row(
        toggle('Card details fail', doDetailsFail, (isOn) =>
          UpswingSdkModule.change({ doDetailsFail: isOn }),
        ),
        user ? `Signed in: ${user}` : 'Nobody is signed in',
      ),
    ];
  },
};

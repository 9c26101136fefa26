import { row, toggle } from './dom.ts';
import type { Section } from './section.ts';

/** What the card partner's screens know of their user, and whether they give the card away. */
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

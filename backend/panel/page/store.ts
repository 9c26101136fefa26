import type { UpdateProgress } from '../../../src/native/contracts/appUpdate.ts';
import type { Phone } from '../../../src/native/simulated/phone.ts';
import { button, choice, row, select, toggle } from './dom.ts';
import type { Section } from './section.ts';
import { override } from './settings.ts';

/** The app looks for updates only if this remote setting tells it to. */
const SETTING = 'in_app_update_config';
const asksTheStore = JSON.stringify({ isEnabled: true });

/** The app store with its updates and reviews, and the link by which the app was installed. */
export const storeSection: Section = {
  title: 'Store',
  shows: ({ modules: { InAppUpdateModule, InAppReviewModule, BranchSdk } }) => [
    InAppUpdateModule.state,
    InAppReviewModule.state,
    BranchSdk.state,
  ],
  draw: (phone) => {
    const { InAppUpdateModule, InAppReviewModule, BranchSdk } = phone.modules;
    const { hasUpdate, downloadingSince } = InAppUpdateModule.state;
    return [
      row(
        toggle('Has an update, after a restart', hasUpdate, (isThere) => {
          InAppUpdateModule.change({ hasUpdate: isThere });
          override(phone, SETTING, isThere ? asksTheStore : undefined);
        }),
        ...(downloadingSince === null ? [] : ['The download', ...downloadEnds(phone)]),
      ),
      row(
        'Review',
        choice(
          'Store review',
          { SUCCESS: 'Rated', CLOSED: 'Closed', ERROR: 'Fails' },
          InAppReviewModule.state.answer,
          (answer) => InAppReviewModule.change({ answer }),
        ),
      ),
      row(
        'Installed by',
        select(
          'Installed by',
          {
            NOBODY: 'Nobody’s link',
            FRIEND: 'A friend’s link',
            UNCLICKED: 'A link that nobody clicked',
          },
          BranchSdk.state.installedBy,
          (installedBy) => BranchSdk.change({ installedBy }),
        ),
      ),
    ];
  },
};

/** The ways in which the download of an update can end without success. */
const ends: Record<string, UpdateProgress> = {
  Fails: { updateState: 'Failed' },
  Cancelled: { updateState: 'Cancelled' },
  Error: { updateState: 'Failed', errorCode: -100 },
};

const downloadEnds = (phone: Phone) =>
  Object.entries(ends).map(([text, event]) =>
    button(text, () => {
      phone.modules.InAppUpdateModule.change({ downloadingSince: null });
      phone.raise('InAppUpdateModule', 'InAppUpdateEvent', event);
    }),
  );

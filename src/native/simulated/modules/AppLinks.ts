import { defineModule } from '../defineModule';

export const appLinks = defineModule('AppLinks', {
  /** The address that the next start of the app comes from. */
  kept: { opening: null as string | null },
  calls: (module) => ({
    getInitialURL: async () => {
      const { opening } = module.state;
      module.change({ opening: null });
      return opening;
    },
  }),
});

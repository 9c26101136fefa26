/*
 * Keeps a flag for whether keeping awake is active; a restart sets it back to false.
 */
import { defineModule } from '../defineModule';

export const keepAwake = defineModule('KeepAwake', {
  run: { isActive: false },
  calls: (module) => ({
    activate: async () => module.change({ isActive: true }),
    deactivate: async () => module.change({ isActive: false }),
  }),
});

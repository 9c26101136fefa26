import { defineModule } from '../defineModule';

/** Silent: the log of calls tells which sounds it was asked for. */
export const soundPlayer = defineModule('SoundPlayer', {
  calls: () => ({ play: async () => undefined }),
});

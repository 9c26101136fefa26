import { defineModule } from '../defineModule';

export const cacheFolder = defineModule('CacheFolder', {
  calls: () => ({ writeFile: async (name) => `file:///cache/${name}` }),
  // Long, and sometimes the user's own: a payment code tells who they are.
  secrets: { writeFile: [1] },
});

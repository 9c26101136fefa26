import { defineModule } from '../defineModule';

export const cacheFolder = defineModule('CacheFolder', {
  run: { files: [] as string[] },
  calls: (module) => ({
    writeFile: async (name) => {
      const address = `file:///cache/${name}`;
      module.change({ files: [...module.state.files.filter((file) => file !== address), address] });
      return address;
    },
  }),
  // Long, and sometimes the user's own: a payment code tells who they are.
  secrets: { writeFile: [1] },
});

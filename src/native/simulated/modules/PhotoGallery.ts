/*
 * Keeps the addresses of saved files in the order of saving; a file saved twice is listed twice.
 */
import { defineModule } from '../defineModule';

export const photoGallery = defineModule('PhotoGallery', {
  kept: { pictures: [] as string[] },
  calls: (module) => ({
    saveFile: async (address) => module.change({ pictures: [...module.state.pictures, address] }),
  }),
});

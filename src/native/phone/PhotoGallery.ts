import type { PhoneModule } from './PhoneModule';

export const photoGallery: PhoneModule<'PhotoGallery'> = {
  calls: {
    saveFile: async (address) => {
      const { Asset, requestPermissionsAsync } = await import('expo-media-library');
      // Only to add pictures: the app looks at none.
      const { granted } = await requestPermissionsAsync(true, ['photo']);
      if (!granted) {
        throw new Error('The app may not add pictures');
      }
      await Asset.create(address);
    },
  },
};

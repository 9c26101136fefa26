import { File, Paths } from 'expo-file-system';
import type { PhoneModule } from './PhoneModule';

export const cacheFolder: PhoneModule<'CacheFolder'> = {
  calls: {
    writeFile: async (name, content) => {
      const file = new File(Paths.cache, name);
      await file.write(content, { encoding: 'base64' });
      return file.uri;
    },
  },
};

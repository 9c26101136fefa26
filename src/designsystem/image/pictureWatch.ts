import { createContext } from 'react';

/** The pictures of a view that is to be captured whole, as far as they are still on their way. */
export interface PictureWatch {
  /** Counts a picture until the returned function is called. */
  begin: () => () => void;
  /** Once none is on its way. One that never loads holds this up for ever. */
  arrived: () => Promise<void>;
}

export function createPictureWatch(): PictureWatch {
  const loading = new Set<Promise<void>>();
  return {
    begin: () => {
      let end: () => void = () => undefined;
      const picture = new Promise<void>((resolve) => {
        end = () => {
          loading.delete(picture);
          resolve();
        };
      });
      loading.add(picture);
      return end;
    },
    arrived: async () => {
      while (loading.size > 0) {
        await Promise.all(loading);
      }
    },
  };
}

/** Who watches the pictures drawn below, if anybody. */
export const PictureWatchContext = createContext<PictureWatch | undefined>(undefined);

import { createContext } from 'react';

/** Tells when all pictures of a view have loaded, so that the view can be captured. */
export interface PictureWatch {
  /** Counts a picture as loading until the returned function is called. */
  begin: () => () => void;
  /** Resolves when no picture is loading. It never does if a picture neither loads nor fails. */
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

/** Watches the pictures inside. Undefined for views that aren't captured. */
export const PictureWatchContext = createContext<PictureWatch | undefined>(undefined);

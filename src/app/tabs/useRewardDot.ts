import { startTransition, useEffect, useState } from 'react';
import { unawaited } from '@/platform/async/unawaited';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';

const { isRewardDotDisplayed, setRewardDotDisplayed } = AsyncStorageUtil();

/** The dot that points out the rewards, until the user has looked at them once. */
export function useRewardDot(): { isShown: boolean; dismiss: () => void } {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    let isWanted = true;
    unawaited(async () => {
      const wasSeen = await isRewardDotDisplayed();
      if (isWanted) {
        // All tabs are drawn again for it: the first page comes first.
        startTransition(() => setShown(!wasSeen));
      }
    });
    return () => {
      isWanted = false;
    };
  }, []);
  return {
    isShown,
    dismiss: () => {
      setShown(false);
      unawaited(setRewardDotDisplayed);
    },
  };
}

import { isAvailableAsync, requestReview } from 'expo-store-review';
import type { InAppReviewModule } from '../contracts/system';

export const inAppReviewModule: InAppReviewModule = {
  async triggerInAppReview(onSuccess, onFailure) {
    const isAsked = await askStore().catch(() => false);
    if (isAsked) {
      onSuccess('SUCCESS');
    } else {
      onFailure('ERROR');
    }
  },
};

async function askStore(): Promise<boolean> {
  const isAvailable = await isAvailableAsync();
  if (isAvailable) {
    await requestReview();
  }
  return isAvailable;
}

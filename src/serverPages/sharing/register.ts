import { services } from '@/platform/services/services';

services.register('openShareDialog', async (request) => {
  const { openShareDialog } = await import('./openShareDialog');
  await openShareDialog(request);
});
services.register('imageUrlToBase64', async (url) => {
  const { imageUrlToBase64 } = await import('./imageUrlToBase64');
  return imageUrlToBase64(url);
});

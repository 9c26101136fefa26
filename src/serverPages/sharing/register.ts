/*
 * Registers two sharing functions under their names and loads the module of each only when it is
 * called.
 */
import { upcalls } from '@/platform/upcalls/upcalls';

upcalls.register('openShareDialog', async (request) => {
  const { openShareDialog } = await import('./openShareDialog');
  await openShareDialog(request);
});
upcalls.register('imageUrlToBase64', async (url) => {
  const { imageUrlToBase64 } = await import('./imageUrlToBase64');
  return imageUrlToBase64(url);
});

import { nativeModule } from '@/native/nativeModule';
import { limitWait, unawaited } from '@/platform/async';
import { isAndroid } from '@/platform/system/platform';
import { bytesToBase64 } from '@/platform/text/base64';
import { watchAccess } from '@/session/session';

const PDF = 'application/pdf';
/** Among the phone's downloads. */
const FOLDER = 'Kavora/Transactions';
const TIME_TO_VIEWER = 2_000;
const LONGEST_WRITE = 30_000;

/**
 * Saves a PDF document, on Android also among the phone's downloads, and then offers it to the user.
 * Answers whether it is saved, without waiting for what the user does with it; never fails.
 */
export async function downloadBlobAsPdf(bytes: ArrayBuffer, name: string): Promise<boolean> {
  const mayOpen = watchAccess();
  const documents = nativeModule('Documents');
  try {
    const content = bytesToBase64(new Uint8Array(bytes));
    const path = await limitWait(documents.write(`${plainName(name)}.pdf`, content), LONGEST_WRITE);
    if (isAndroid) {
      await limitWait(documents.copyToDownloads(path, FOLDER, PDF), LONGEST_WRITE);
    }
    offer(path, mayOpen);
    return true;
  } catch (error) {
    console.log('The document was not saved', error);
    return false;
  }
}

/** It becomes part of a path and of an address. */
const plainName = (name: string) => name.replace(/[^\w.-]/g, '_');

function offer(path: string, mayOpen: () => boolean): void {
  if (isAndroid) {
    const open = () => mayOpen() && nativeModule('Documents').openInViewer(path, PDF);
    setTimeout(() => unawaited(open), TIME_TO_VIEWER);
  } else if (mayOpen()) {
    const content = { title: 'Share PDF', url: `file://${path}`, type: PDF };
    unawaited(() => nativeModule('ShareSheet').open(content));
  }
}

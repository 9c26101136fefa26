import { nativeModule } from '@/native/nativeModule';
import { limitWait, unawaited } from '@/platform/async';
import { isAndroid } from '@/platform/system/platform';
import { bytesToBase64 } from '@/platform/text/base64';
import { watchAccess } from '@/session/session';

const PDF = 'application/pdf';
/** The folder inside the phone's downloads. */
const FOLDER = 'Kavora/Transactions';
const VIEWER_DELAY = 2_000;
const WRITE_TIMEOUT = 30_000;

/**
 * Saves a PDF document, and then opens it on Android or the share sheet for it on iOS. Android also
 * gets a copy among the downloads. Returns whether the document was saved, without waiting for the
 * user, and never throws.
 */
export async function downloadBlobAsPdf(bytes: ArrayBuffer, name: string): Promise<boolean> {
  const mayOpen = watchAccess();
  const documents = nativeModule('Documents');
  try {
    const content = bytesToBase64(new Uint8Array(bytes));
    const path = await limitWait(documents.write(`${safeName(name)}.pdf`, content), WRITE_TIMEOUT);
    if (isAndroid) {
      await limitWait(documents.copyToDownloads(path, FOLDER, PDF), WRITE_TIMEOUT);
    }
    openOrShare(path, mayOpen);
    return true;
  } catch (error) {
    console.log('The document was not saved', error);
    return false;
  }
}

/** Replaces special characters, because the name becomes part of a path and of an address. */
const safeName = (name: string) => name.replace(/[^\w.-]/g, '_');

function openOrShare(path: string, mayOpen: () => boolean): void {
  if (isAndroid) {
    const open = () => mayOpen() && nativeModule('Documents').openInViewer(path, PDF);
    setTimeout(() => unawaited(open), VIEWER_DELAY);
  } else if (mayOpen()) {
    void share(`file://${path}`);
  }
}

async function share(url: string): Promise<void> {
  try {
    await nativeModule('ShareSheet').open({ title: 'Share PDF', url, type: PDF });
  } catch (error) {
    // This also happens when the user closes the sheet, so it is no reason for a warning.
    console.log('The document was not shared', error);
  }
}

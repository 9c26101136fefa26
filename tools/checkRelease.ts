/**
 * Checks that a release contains neither the simulated phone nor any page for developers:
 * `checkRelease.ts dist/local dist/release`. Each of these parts is found by a text that occurs
 * nowhere else. The local build has to contain all of the texts; otherwise the search itself is
 * broken.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

const developmentParts = {
  // Every module of the simulated phone has this property.
  'the simulated phone': 'isInBuild',
  'its page for the UPI PIN': 'Secure page of NPCI',
  'the page that tells what the app knows of its phone': 'Open the gallery of views',
  'the gallery of views': 'Sixty mixed views',
};

const [local, release] = await Promise.all(process.argv.slice(2).map(readBundle));

for (const [part, text] of Object.entries(developmentParts)) {
  if (!local?.includes(text)) {
    fail(`The local build has no “${text}”: choose another text by which to find ${part}`);
  } else if (!release || release.includes(text)) {
    fail(`The release contains ${part}: “${text}” was found in it`);
  }
}

/**
 * Reads the compiled bundle. ASCII texts can be searched for in it; other texts are stored as
 * UTF-16.
 */
async function readBundle(folder: string): Promise<Buffer> {
  const metadata = JSON.parse(await readFile(join(folder, 'metadata.json'), 'utf8')) as {
    fileMetadata: { android: { bundle: string } };
  };
  return readFile(join(folder, metadata.fileMetadata.android.bundle));
}

function fail(message: string): void {
  console.log(message);
  process.exitCode = 1;
}

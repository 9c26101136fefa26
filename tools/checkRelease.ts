/**
 * `checkRelease.ts dist/local dist/release`: a release contains neither the simulated phone nor a
 * page for developers. Each is recognised by a text that nothing else has. The local build has them
 * all, which proves that their texts can be found.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

const developmentParts = {
  // Every module of the simulated phone is made with this property.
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

/** The compiled bundle. It keeps ASCII texts as they are, and any others in two bytes a letter. */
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

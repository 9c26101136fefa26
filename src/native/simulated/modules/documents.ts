import { defineModule } from '../defineModule';
import { create, drawWhile, openTitled } from '../overlays';
import { isInPage } from '../phoneMemory';
import { files, mimeOf } from '../pictures';

interface Viewer {
  path: string;
  /** The file's content as a `data:` address. */
  file: string;
  leave: () => void;
}

export const documents = defineModule('Documents', {
  /** `saved` contains the paths of the files, oldest first. */
  kept: { saved: [] as string[], isDiskFull: false },
  /** The other app that shows a document in front of this one. */
  run: { viewer: null as Viewer | null },
  calls: (module) => {
    async function save(path: string, file: string): Promise<void> {
      if (module.state.isDiskFull) {
        throw new Error('No space left on device');
      }
      await files.set(path, file);
      module.change({ saved: [...new Set([...module.state.saved, path])] });
    }
    async function read(path: string): Promise<string> {
      const file = await files.get(path);
      if (!file) {
        throw new Error(`No such file: ${path}`);
      }
      return file;
    }
    return {
      write: async (name, content) => {
        const path = `/documents/${name}`;
        await save(path, `data:${mimeOf(name)};base64,${content}`);
        return path;
      },
      copyToDownloads: async (path, folder) =>
        save(`/Download/${folder}/${path.replace(/^.*\//, '')}`, await read(path)),
      openInViewer: async (path) => {
        const file = await read(path);
        if (isInPage) {
          module.change({ viewer: { path, file, leave: () => module.change({ viewer: null }) } });
        }
      },
    };
  },
  // The content of documents is private.
  secrets: { write: [1] },
});

if (isInPage) {
  drawWhile(documents, ({ viewer }) => viewer, drawViewer);
}

function drawViewer({ path, file, leave }: Viewer): () => void {
  const title = path.replace(/^.*\//, '');
  const shown = create('embed', { type: mimeOf(path), src: file });
  return openTitled('Document', { title, body: [shown] }, leave);
}

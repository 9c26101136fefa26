import { button, row, toggle } from './dom.ts';
import type { Section } from './section.ts';

/** The documents that the app has saved. A click opens one on the phone. */
export const fileSection: Section = {
  title: 'Files',
  shows: ({ modules: { Documents } }) => [Documents.state.saved, Documents.state.isDiskFull],
  draw: ({ modules: { Documents } }) => [
    row(
      toggle('Disk full', Documents.state.isDiskFull, (isDiskFull) =>
        Documents.change({ isDiskFull }),
      ),
      ...(Documents.state.saved.length > 0 ? [] : ['No files']),
    ),
    ...Documents.state.saved.map((path) =>
      row(button(path, () => void Documents.calls.openInViewer(path, 'application/pdf'))),
    ),
  ],
};

import { ViewsBenchmark } from './ViewsBenchmark';

import type { GalleryEntry } from '../GalleryEntry';

export const gallery: GalleryEntry[] = [
  { name: 'Sixty mixed views', draw: () => <ViewsBenchmark /> },
];

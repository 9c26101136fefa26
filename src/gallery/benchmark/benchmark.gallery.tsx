import type { GalleryEntry } from '../GalleryEntry';
import { ViewsBenchmark } from './ViewsBenchmark';

export const gallery: GalleryEntry[] = [
  { name: 'Sixty mixed views', draw: () => <ViewsBenchmark /> },
];

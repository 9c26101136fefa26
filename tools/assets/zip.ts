import { crc32, deflateRawSync } from 'node:zlib';

/** Writes the numbers one after another, little-endian, each with the given number of bytes. */
function fields(...list: [size: 2 | 4, value: number][]): Buffer {
  const bytes = Buffer.alloc(list.reduce((sum, [size]) => sum + size, 0));
  let at = 0;
  for (const [size, value] of list) at = bytes.writeUIntLE(value, at, size);
  return bytes;
}

/**
 * Midnight of 1 January 1980, the earliest time that a zip file can store. With a fixed time the
 * same input always gives the same bytes.
 */
const timeAndDate = 0x0021_0000;

/** Packs texts into a zip archive. The keys are the paths of the files. */
export function zip(files: Readonly<Record<string, string>>): Buffer {
  const bodies: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [path, content] of Object.entries(files)) {
    const name = Buffer.from(path);
    const raw = Buffer.from(content);
    const packed = deflateRawSync(raw, { level: 9 });
    const common = fields(
      [2, 20],
      [2, 0],
      [2, 8],
      [4, timeAndDate],
      [4, crc32(raw)],
      [4, packed.length],
      [4, raw.length],
      [2, name.length],
      [2, 0],
    );
    const body = Buffer.concat([fields([4, 0x04034b50]), common, name, packed]);
    const entry = [
      fields([4, 0x02014b50], [2, 20]),
      common,
      fields([2, 0], [2, 0], [2, 0], [4, 0], [4, offset]),
      name,
    ];
    bodies.push(body);
    directory.push(...entry);
    offset += body.length;
  }
  const index = Buffer.concat(directory);
  const count = bodies.length;
  const end = fields(
    [4, 0x06054b50],
    [2, 0],
    [2, 0],
    [2, count],
    [2, count],
    [4, index.length],
    [4, offset],
    [2, 0],
  );
  return Buffer.concat([...bodies, index, end]);
}

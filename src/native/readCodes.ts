/** Returns the text of the code in a picture, or an empty text if there is none. */
export async function readPictureCode(picture: HTMLImageElement): Promise<string> {
  const { naturalWidth: width, naturalHeight: height } = picture;
  const data = await pixelsOf(picture, width, height);
  const { decodeQRBatch } = await loadDecoder();
  // Finding a small code in a large photo takes a while. This function lets the page continue
  // meanwhile.
  const [codes = []] = await decodeQRBatch([{ data, width, height }], {
    maxSize: { width, height },
    effort: Infinity,
    timeLimit: Infinity,
  });
  return codes.find((code) => typeof code === 'string') ?? '';
}

/** The number of rows that are read at once. */
const STRIP_HEIGHT = 256;

/** Reads the pixels in strips. Reading a large photo at once would block the page for a second. */
async function pixelsOf(picture: HTMLImageElement, width: number, height: number) {
  const pixels = new Uint8ClampedArray(width * height * 4);
  const context = createContext(width, STRIP_HEIGHT);
  // The background of a picture may be transparent.
  context.fillStyle = 'white';
  for (let top = 0; top < height; top += STRIP_HEIGHT) {
    const rows = Math.min(STRIP_HEIGHT, height - top);
    context.fillRect(0, 0, width, rows);
    context.drawImage(picture, 0, -top);
    pixels.set(context.getImageData(0, 0, width, rows).data, top * width * 4);
    await new Promise((resolve) => setTimeout(resolve));
  }
  return pixels;
}

/** Milliseconds between two readings. */
const READ_INTERVAL = 100;

/**
 * Calls `seeCode` each time that a code is found in the film, until the returned function is
 * called.
 */
export function watchForCodes(film: HTMLVideoElement, seeCode: (code: string) => void): () => void {
  const { videoWidth: width, videoHeight: height } = film;
  const context = createContext(width, height);
  let timer: ReturnType<typeof setTimeout>;
  let isOver = false;

  /** Rejects if there is no code in the frame. */
  async function readFrame(): Promise<string> {
    const { decodeQR } = await loadDecoder();
    context.drawImage(film, 0, 0, width, height);
    return decodeQR(context.getImageData(0, 0, width, height));
  }

  async function read() {
    const code = await readFrame().catch(() => '');
    if (isOver) {
      return;
    }
    if (code) {
      seeCode(code);
    }
    timer = setTimeout(() => void read(), READ_INTERVAL);
  }

  void read();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}

function createContext(width: number, height: number): CanvasRenderingContext2D {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) {
    throw new Error('The browser has no canvas');
  }
  return context;
}

const loadDecoder = () => import('qr/decode.js');

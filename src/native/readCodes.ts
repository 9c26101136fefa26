/** Reads the code in a picture; an empty text where there is none. */
export async function readPictureCode(picture: HTMLImageElement): Promise<string> {
  const { naturalWidth: width, naturalHeight: height } = picture;
  const data = await pixelsOf(picture, width, height);
  const { decodeQRBatch } = await loadDecoder();
  // A small code in a large photo takes a while. This way of reading lets the page go on.
  const [codes = []] = await decodeQRBatch([{ data, width, height }], {
    maxSize: { width, height },
    effort: Infinity,
    timeLimit: Infinity,
  });
  return codes.find((code) => typeof code === 'string') ?? '';
}

const STRIP = 256;

/** Strip by strip: all pixels of a large photo at once would hold up the page for a second. */
async function pixelsOf(picture: HTMLImageElement, width: number, height: number) {
  const pixels = new Uint8ClampedArray(width * height * 4);
  const context = createContext(width, STRIP);
  // A picture may leave its ground out.
  context.fillStyle = 'white';
  for (let top = 0; top < height; top += STRIP) {
    const rows = Math.min(STRIP, height - top);
    context.fillRect(0, 0, width, rows);
    context.drawImage(picture, 0, -top);
    pixels.set(context.getImageData(0, 0, width, rows).data, top * width * 4);
    await new Promise((resolve) => setTimeout(resolve));
  }
  return pixels;
}

/** Ten times a second are enough for a hand that holds a phone. */
const READ_EVERY = 100;

/** Tells of the code in a film, again and again, until the answer is called. */
export function watchForCodes(film: HTMLVideoElement, seeCode: (code: string) => void): () => void {
  const { videoWidth: width, videoHeight: height } = film;
  const context = createContext(width, height);
  let timer: ReturnType<typeof setTimeout>;
  let isOver = false;

  /** Fails where it finds no code. */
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
    timer = setTimeout(() => void read(), READ_EVERY);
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

/*
 * Supplies a camera stream, either from the browser's camera or from a canvas that a timer
 * redraws. The scanner module's state decides which: the kind of camera is read once, at opening,
 * but the subject of the film at each drawing, so it can change while the stream runs. The caller
 * has to call `close`, which stops the tracks and the timer and takes the camera out of the count
 * of live ones.
 */
import { turnOnCamera } from './cameraLights';
import { qrScannerModule } from './modules/scanner';
import { codePath, loadPicture } from './pictures';

interface OpenedCamera {
  stream: MediaStream;
  close: () => void;
}

/**
 * Opens the simulated phone's camera. It is the computer's own, or a film of what was chosen in the
 * panel.
 */
export async function openCamera(): Promise<OpenedCamera> {
  const { isCameraBroken, inView } = qrScannerModule.state;
  if (isCameraBroken) {
    throw new Error('Out of order');
  }
  const { stream, end } =
    inView === 'computerCamera' ? { stream: await openRealCamera(), end: () => {} } : openFilm();
  // Counted only once the stream exists, so a refused camera is never counted.
  const turnOff = turnOnCamera();
  return {
    stream,
    close: () => {
      stream.getTracks().forEach((track) => track.stop());
      end();
      turnOff();
    },
  };
}

function openRealCamera(): Promise<MediaStream> {
  return navigator.mediaDevices.getUserMedia({ video: { facingMode: { ideal: 'environment' } } });
}

const WIDTH = 480;
const HEIGHT = 640;
const SUBJECT = 320;

/** Milliseconds. The canvas is drawn repeatedly, because an unchanged one sends no frames. */
const DRAW_INTERVAL = 50;

function openFilm(): { stream: MediaStream; end: () => void } {
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  const context = canvas.getContext('2d');
  let shown = { path: '', picture: undefined as HTMLImageElement | undefined };

  function draw() {
    const path = pathInView();
    if (path !== shown.path) {
      // Each load fills its own object. If the path changes before a picture arrives, the late
      // picture lands in an object that is no longer shown.
      const next = { path, picture: undefined as HTMLImageElement | undefined };
      shown = next;
      loadPicture(path).then(
        (picture) => {
          next.picture = picture;
        },
        // If the path has no picture, the camera sees nothing.
        () => undefined,
      );
    }
    if (context) {
      context.fillStyle = '#77808c';
      context.fillRect(0, 0, WIDTH, HEIGHT);
      if (shown.picture) {
        drawInMiddle(context, shown.picture);
      }
    }
  }

  draw();
  const timer = setInterval(draw, DRAW_INTERVAL);
  return { stream: canvas.captureStream(10), end: () => clearInterval(timer) };
}

function pathInView(): string {
  const { inView, code, picture } = qrScannerModule.state;
  return { code: codePath(code), picture, nothing: '', computerCamera: '' }[inView];
}

function drawInMiddle(context: CanvasRenderingContext2D, picture: HTMLImageElement): void {
  // The longer side becomes 320 pixels: a picture of 640 by 480 is halved to 320 by 240 and drawn
  // at (80, 200).
  const scale = SUBJECT / Math.max(picture.naturalWidth, picture.naturalHeight);
  const width = picture.naturalWidth * scale;
  const height = picture.naturalHeight * scale;
  context.drawImage(picture, (WIDTH - width) / 2, (HEIGHT - height) / 2, width, height);
}

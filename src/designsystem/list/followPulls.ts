/** How far the spinner comes down for a refresh. */
export const PULL_TO_REFRESH = 64;
/** A finger that moves less than this is only tapping. */
const SLOP = 10;

interface PullListener {
  /** How far the spinner is to come down. */
  onPull: (distance: number) => void;
  onRelease: (isFarEnough: boolean) => void;
}

interface Point {
  clientX: number;
  clientY: number;
}

/** Tells when the list inside the element, while it stands at its top, is pulled further down. */
export function followPulls(element: HTMLElement, { onPull, onRelease }: PullListener): () => void {
  let start: Point | undefined;
  let distance = 0;

  const isAtTop = () => (element.firstElementChild?.scrollTop ?? 0) <= 0;
  const begin = (point: Point | undefined) => {
    start = isAtTop() ? point : undefined;
    distance = 0;
  };
  const move = (event: Event, { clientX, clientY }: Point) => {
    if (!start) {
      return;
    }
    const down = clientY - start.clientY;
    const isPulling = distance > 0;
    if (!isPulling && Math.max(Math.abs(down), Math.abs(clientX - start.clientX)) < SLOP) {
      return;
    }
    if (!isPulling && (down < Math.abs(clientX - start.clientX) || !isAtTop())) {
      start = undefined;
      return;
    }
    if (event.cancelable) {
      event.preventDefault();
    }
    // A mouse marks the texts that it passes.
    getSelection()?.removeAllRanges();
    // The spinner lags behind the finger.
    distance = Math.max(1, Math.min(down / 2, PULL_TO_REFRESH * 1.5));
    onPull(distance);
  };
  const end = () => {
    if (distance > 0) {
      onRelease(distance >= PULL_TO_REFRESH);
    }
    start = undefined;
  };
  /** What lies under the finger was pulled, not pressed. */
  const swallowClick = (event: Event) => {
    if (distance > 0) {
      event.stopPropagation();
      event.preventDefault();
      distance = 0;
    }
  };

  const stop = new AbortController();
  const { signal } = stop;
  const listen = { signal, passive: false };
  element.addEventListener('touchstart', ({ touches }) => begin(touches[0]), listen);
  element.addEventListener(
    'touchmove',
    (event) => {
      const [finger] = event.touches;
      if (finger) {
        move(event, finger);
      }
    },
    listen,
  );
  element.addEventListener('touchend', end, listen);
  element.addEventListener('touchcancel', end, listen);
  element.addEventListener('mousedown', begin, listen);
  window.addEventListener('mousemove', (event) => move(event, event), listen);
  window.addEventListener('mouseup', end, listen);
  element.addEventListener('click', swallowClick, { signal, capture: true });
  return () => stop.abort();
}

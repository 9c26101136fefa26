import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { limitWait } from '@/platform/async';
import { parseOr } from '@/platform/json';
import type { QRScanSource } from '@/platform/text/paymentTexts';
import type { CameraViewProps } from './contracts/scanner';
import { createSignal } from './signal';

type Mode = 'paused' | 'running' | 'lit';

const afterTorchTap: Record<Mode, Mode> = { paused: 'paused', running: 'lit', lit: 'running' };

/** Milliseconds. Reading the code in a large photo takes seconds on a slow phone. */
const LONGEST_READING = 30_000;

interface CameraControls {
  /** Whether the camera should be on. */
  isRunning: boolean;
  isStreaming: boolean;
  isTorchOn: boolean;
  /** The view has to call this when the live picture starts or ends. */
  setHasPicture: (hasPicture: boolean) => void;
  /** The view has to call this for each code that it sees. Repeated calls do no harm. */
  seeCode: (text: string) => void;
  /** Increases each time the camera is resumed. After that, the code in view is reported again. */
  watch: number;
}

/**
 * The logic that the camera views of phones, the browser and tests share. It handles the commands
 * of the parent view, decides which codes are accepted, and reports only one code until the camera
 * is resumed.
 */
export function useCameraControls(
  {
    ref,
    uriToMatch,
    onPreviewStateChange,
    onQrDetected,
    onQrRejected,
    onTorchChange,
  }: CameraViewProps,
  readPicture: (path: string) => Promise<string>,
): CameraControls {
  const [mode, setMode] = useState<Mode>('running');
  const [hasPicture, setHasPicture] = useState(false);
  const [watch, setWatch] = useState(0);
  const [picture, setPicture] = useState<{ path: string }>();
  const reportedWatch = useRef(-1);
  const isRunning = useOnlyCamera(mode !== 'paused');
  const isStreaming = isRunning && hasPicture;
  const isTorchOn = isStreaming && mode === 'lit';

  useImperativeHandle(ref, () => ({
    pauseCamera: () => setMode('paused'),
    resumeCamera: () => {
      setMode((current) => (current === 'paused' ? 'running' : current));
      setWatch((current) => current + 1);
    },
    toggleTorch: () => setMode((current) => afterTorchTap[current]),
    processImageFromGallery: (path) => setPicture({ path }),
  }));

  function report(displayValue: string, source: QRScanSource) {
    reportedWatch.current = watch;
    if (isAccepted(displayValue, uriToMatch)) {
      onQrDetected({ displayValue, source });
    } else {
      onQrRejected({ uriToMatch, displayValue });
    }
  }

  const tellPreview = useEffectEvent(onPreviewStateChange);
  useEffect(() => {
    if (!isStreaming) {
      return undefined;
    }
    tellPreview({ isStreaming: true });
    return () => tellPreview({ isStreaming: false });
  }, [isStreaming]);

  const tellTorch = useEffectEvent(onTorchChange);
  useEffect(() => {
    if (!isTorchOn) {
      return undefined;
    }
    tellTorch({ isTorchOn: true });
    return () => tellTorch({ isTorchOn: false });
  }, [isTorchOn]);

  const tellPicture = useEffectEvent((text: string) => {
    setPicture(undefined);
    report(text, 'GALLERY');
  });
  useEffect(() => {
    if (!picture) {
      return undefined;
    }
    let isWanted = true;
    void limitWait(readPicture(picture.path), LONGEST_READING)
      // A picture that can't be read counts as one without a code.
      .catch(() => '')
      .then((text) => isWanted && tellPicture(text));
    return () => {
      isWanted = false;
    };
  }, [picture, readPicture]);

  return {
    isRunning,
    isStreaming,
    isTorchOn,
    setHasPicture,
    seeCode: (text) => {
      // While a picture from the gallery is being read, the user wants its code, not the camera's.
      if (isRunning && !picture && reportedWatch.current !== watch) {
        report(text, 'CAMERA');
      }
    },
    watch,
  };
}

/** `uriToMatch` is a JSON list of prefixes. An empty text means that no code was found. */
function isAccepted(text: string, uriToMatch: string): boolean {
  const prefixes = parseOr<string[]>(uriToMatch, []);
  return text !== '' && prefixes.some((prefix) => text.startsWith(prefix));
}

/** The views that want to use the camera, the newest last. */
let waitingViews: symbol[] = [];
const whenViewsChange = createSignal<void>();

/**
 * Returns whether this view may use the camera. Only the newest view may, and when it closes, the
 * one before it gets the camera back. If two views used it at the same time on Android, the other
 * one would lose its picture as soon as one of them closes.
 */
function useOnlyCamera(isWanted: boolean): boolean {
  const [self] = useState(() => Symbol('camera'));
  useEffect(() => {
    if (!isWanted) {
      return undefined;
    }
    setWaitingViews([...waitingViews, self]);
    return () => setWaitingViews(waitingViews.filter((other) => other !== self));
  }, [isWanted, self]);
  const isNewest = useSyncExternalStore(whenViewsChange.listen, () => waitingViews.at(-1) === self);
  return isNewest && isWanted;
}

function setWaitingViews(views: symbol[]): void {
  waitingViews = views;
  whenViewsChange.send();
}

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

/** A large photo takes seconds on a slow phone. */
const LONGEST_READING = 30_000;

interface CameraControls {
  /** Whether the camera is to be on. */
  isRunning: boolean;
  isStreaming: boolean;
  isTorchOn: boolean;
  /** The camera shows live pictures, or no longer does. */
  setHasPicture: (hasPicture: boolean) => void;
  /** The camera sees a code: to be called as often as it likes. */
  seeCode: (text: string) => void;
  /** Grows with each resuming, from which on the code in view counts again. */
  watch: number;
}

/**
 * What the camera views of phones, browser and tests share: the commands of the host, which texts
 * count as detected, and the silence after a report.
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
      // What can't be read shows no code.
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
      // While a picture is read, its code is the one that the user means.
      if (isRunning && !picture && reportedWatch.current !== watch) {
        report(text, 'CAMERA');
      }
    },
    watch,
  };
}

/** `uriToMatch` is a JSON list of beginnings; no text is never one. */
function isAccepted(text: string, uriToMatch: string): boolean {
  const beginnings = parseOr<string[]>(uriToMatch, []);
  return text !== '' && beginnings.some((beginning) => text.startsWith(beginning));
}

/** The views whose camera is wanted, the newest last. */
let wanting: symbol[] = [];
const whenWanting = createSignal<void>();

/**
 * A phone gives its camera to one view at a time: on Android, a view that closes takes the picture
 * from all others. So the newest has it, and the one before gets it back.
 */
function useOnlyCamera(isWanted: boolean): boolean {
  const [self] = useState(() => Symbol('camera'));
  useEffect(() => {
    if (!isWanted) {
      return undefined;
    }
    want([...wanting, self]);
    return () => want(wanting.filter((other) => other !== self));
  }, [isWanted, self]);
  return useSyncExternalStore(whenWanting.listen, () => wanting.at(-1) === self) && isWanted;
}

function want(views: symbol[]): void {
  wanting = views;
  whenWanting.send();
}

import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { useSelector } from 'react-redux';
import { now } from '@/platform/chance';
import { useAppState } from '@/platform/system/useAppState';
import { useAnimatedMultiWidgetScroll } from '@/serverPages/pages/animated/pageServices';
import { selectHomeQRIntentState } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { reportSensorEvent, useGravitySensor, useSensorAllowed } from '../gravitySensor';
import { opensByItself } from '../opensByItself';

const OPEN_TIME = 8000;

/** The camera in the card. It closes some time after it was last opened, or when nobody sees it. */
export function useCardCamera() {
  const [opening, setOpening] = useState<object>();
  const isPageInFront = useIsFocused();
  const { isAppFocused } = useAppState();
  if (opening && !(isPageInFront && isAppFocused)) {
    setOpening(undefined);
  }
  useEffect(() => {
    if (!opening) {
      return undefined;
    }
    const timer = setTimeout(() => setOpening(undefined), OPEN_TIME);
    return () => clearTimeout(timer);
  }, [opening]);

  return {
    isPageInFront,
    isAppInFront: isAppFocused,
    isCameraOpen: opening !== undefined,
    openCamera: () => setOpening({}),
    closeCamera: () => setOpening(undefined),
  };
}

/** What the user came for. The camera doesn't switch under their eyes when that changes. */
export function useIntentOfCard(isAppInFront: boolean): string {
  const intent = useSelector(selectHomeQRIntentState);
  const [intentOfCard, setIntentOfCard] = useState(intent);
  if (!isAppInFront && intent !== intentOfCard) {
    setIntentOfCard(intent);
  }
  return intentOfCard;
}

interface Surroundings {
  hasPermission: boolean;
  /** By the full-screen scanner or a sheet. */
  isCovered: boolean;
  /** The route wants the camera to stay off. */
  isKeptClosed: boolean;
  /** Also while the picked picture is on its way: that counts, not what is in view. */
  isGalleryOpen: boolean;
  /** Set from then on until the camera tells which code the picture holds. */
  readingPictureRef: RefObject<boolean>;
}

/** Sensors tell of one movement several times. */
const SENSOR_PAUSE = 100;

/** What opens and closes the camera, beside the user's taps. */
export function useCameraRules(
  { isPageInFront, isAppInFront, openCamera, closeCamera }: ReturnType<typeof useCardCamera>,
  { hasPermission, isCovered, isKeptClosed, isGalleryOpen, readingPictureRef }: Surroundings,
): void {
  const { flatListRef, addScrollListener, addScrollBeginDragListener } =
    useAnimatedMultiWidgetScroll();
  const scrollOffset = useRef(0);
  const lastSensorEvent = useRef(0);

  // The phone may show the app again before it hands over the picture.
  const [isBack, setBack] = useState(isAppInFront);
  if (isBack !== isAppInFront && !(isAppInFront && isGalleryOpen)) {
    setBack(isAppInFront);
  }

  const followApp = useEffectEvent(() => {
    if (isBack && readingPictureRef.current) {
      // Only this once: nobody knows whether the reader will ever answer.
      readingPictureRef.current = false;
      return;
    }
    const isDue = opensByItself({
      isAppInFront: isBack && !isGalleryOpen,
      isPageInFront,
      scrollOffset: scrollOffset.current,
      hasPermission,
      isCovered,
      isKeptClosed,
    });
    if (isDue) {
      openCamera();
    }
  });
  useEffect(() => followApp(), [isBack, hasPermission]);

  const beginDrag = useEffectEvent(closeCamera);
  useEffect(() => {
    const listeners = [
      addScrollBeginDragListener(() => beginDrag()),
      addScrollListener(({ nativeEvent }) => {
        scrollOffset.current = nativeEvent.contentOffset.y;
      }),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, [addScrollBeginDragListener, addScrollListener]);

  useGravitySensor(useSensorAllowed(), (event) => {
    const time = now();
    if (isCovered || isGalleryOpen || time - lastSensorEvent.current < SENSOR_PAUSE) {
      return;
    }
    lastSensorEvent.current = time;
    reportSensorEvent(event);
    if (event.isVertical) {
      openCamera();
      flatListRef.current?.scrollToOffset({ offset: 0, animated: true });
    } else {
      closeCamera();
    }
  });
}

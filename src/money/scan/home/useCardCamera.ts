import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';
import { useSelector } from 'react-redux';
import { now } from '@/platform/chance';
import { useAppState } from '@/platform/system/useAppState';
import { useAnimatedMultiWidgetScroll } from '@/serverPages/pages/animated/pageContexts';
import { selectHomeQRIntentState } from '@/serverPages/pages/fetch/HomeIntentSlice';
import { reportSensorEvent, useGravitySensor, useSensorAllowed } from '../gravitySensor';
import { shouldAutoOpenCamera } from '../shouldAutoOpenCamera';

/** Milliseconds after which the camera closes by itself. */
const OPEN_TIME = 8000;

/**
 * Knows whether the card's camera is open. It closes after a while, and when the page or the app is
 * no longer in front.
 */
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

/**
 * The reason for which the user came. A change counts only once the app has been in the background,
 * so that the camera doesn't go on or off while the user is looking.
 */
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
  /** The full-screen scanner or a sheet covers the camera. */
  isCovered: boolean;
  /** The route parameter `closeCamera` keeps the camera off. */
  isKeptClosed: boolean;
  /**
   * Stays true until the app has received the chosen picture, so that the camera doesn't scan a
   * code in view instead.
   */
  isGalleryOpen: boolean;
  /** True from the arrival of the chosen picture until its code was read or found missing. */
  readingPictureRef: RefObject<boolean>;
}

/**
 * Milliseconds in which further events are ignored: the sensor reports one movement several times.
 */
const SENSOR_PAUSE = 100;

/**
 * Opens and closes the card's camera without a tap: by the app's return, scrolling and the sensor.
 */
export function useCameraRules(
  { isPageInFront, isAppInFront, openCamera, closeCamera }: ReturnType<typeof useCardCamera>,
  { hasPermission, isCovered, isKeptClosed, isGalleryOpen, readingPictureRef }: Surroundings,
): void {
  const { flatListRef, addScrollListener, addScrollBeginDragListener } =
    useAnimatedMultiWidgetScroll();
  const scrollOffset = useRef(0);
  const lastSensorEvent = useRef(0);

  // The app may be in front again before it gets the chosen picture. `hasReturned` waits for that.
  const [hasReturned, setReturned] = useState(isAppInFront);
  if (hasReturned !== isAppInFront && !(isAppInFront && isGalleryOpen)) {
    setReturned(isAppInFront);
  }

  const openIfDue = useEffectEvent(() => {
    if (hasReturned && readingPictureRef.current) {
      // The camera is held back only once, because the picture may never be read.
      readingPictureRef.current = false;
      return;
    }
    const isDue = shouldAutoOpenCamera({
      isAppInFront: hasReturned && !isGalleryOpen,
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
  useEffect(() => openIfDue(), [hasReturned, hasPermission]);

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

import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { useAnimatedMultiWidgetScroll } from '@/pages/animated/pageServices';
import { selectHomeQRIntentState } from '@/pages/fetch/HomeIntentSlice';
import { now } from '@/platform/chance';
import { useAppState } from '@/platform/system/useAppState';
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
}

/** Sensors tell of one movement several times. */
const SENSOR_PAUSE = 100;

/** What opens and closes the camera, beside the user's taps. */
export function useCameraRules(
  { isPageInFront, isAppInFront, openCamera, closeCamera }: ReturnType<typeof useCardCamera>,
  { hasPermission, isCovered, isKeptClosed }: Surroundings,
): void {
  const { flatListRef, addScrollListener, addScrollBeginDragListener } =
    useAnimatedMultiWidgetScroll();
  const scrollOffset = useRef(0);
  const lastSensorEvent = useRef(0);

  const followApp = useEffectEvent(() => {
    const isDue = opensByItself({
      isAppInFront,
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
  useEffect(() => followApp(), [isAppInFront, hasPermission]);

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
    if (isCovered || time - lastSensorEvent.current < SENSOR_PAUSE) {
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

import { useIsFocused, useNavigation, type ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useLayoutEffect, useState } from 'react';
import { Animated } from 'react-native';
import { windowHeight } from '@/platform/system/scaling';
import { nativeDriver } from '../animation/nativeDriver';
import { animateFadeIn } from '../transitions/animateFadeIn';

const overTheScreenBelow = {
  cardStyleInterpolator: animateFadeIn,
  cardStyle: { backgroundColor: 'transparent' },
};

/** Slides the sheet up whenever its screen comes to the front, and away when it leaves it. */
export function useSheetMotion() {
  const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
  const isInFront = useIsFocused();
  const [offset] = useState(() => new Animated.Value(windowHeight));
  const [opacity] = useState(() => new Animated.Value(1));

  // Before the first frame, which would hide the screen below for a moment.
  useLayoutEffect(() => {
    if (isInFront) {
      navigation.setOptions(overTheScreenBelow);
      Animated.parallel([move(offset, 0, 200), move(opacity, 1, 100)]).start();
    } else {
      Animated.sequence([move(offset, windowHeight, 100), move(opacity, 0, 100)]).start();
    }
  }, [isInFront, navigation, offset, opacity]);

  return { offset, opacity };
}

function move(value: Animated.Value, toValue: number, duration: number) {
  return Animated.timing(value, { toValue, duration, useNativeDriver: nativeDriver });
}

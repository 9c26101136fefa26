import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { Icon } from '@/designsystem/icons/Icon';

/** Points down at first and turns over whenever `isUp` changes. */
export function HeaderChevron({ isUp }: { isUp: boolean }) {
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const turn = Animated.timing(progress, {
      toValue: isUp ? 1 : 0,
      duration: 200,
      useNativeDriver: nativeDriver,
    });
    turn.start();
    return () => turn.stop();
  }, [progress, isUp]);

  const rotate = progress.interpolate({ inputRange: [0, 1], outputRange: ['180deg', '0deg'] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <Icon name="ChevronUp" width={24} height={24} />
    </Animated.View>
  );
}

import { useIsFocused } from '@react-navigation/native';
import { use } from 'react';
import { View } from 'react-native';
import { ContentComponent } from '@/designsystem/layout/ContentComponent';
import { ScreenType } from '@/navigation/ScreenType';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';
import { NestedPageContext } from './NestedPageContext';

/**
 * Where a page shows what its widgets put into the app's one bottom bar. Only the outermost page of
 * the screen in front draws it: hidden copies would run forms of their own.
 */
export function BottomBarSlot({ screenType }: { screenType?: string }) {
  const isNested = use(NestedPageContext);
  const isFocused = useIsFocused();
  const { insets } = usePlatformSafeArea();
  if (isNested || !isFocused) {
    return null;
  }
  return (
    <View style={screenType === ScreenType.BottomSheet && { bottom: insets.bottom }}>
      <ContentComponent />
    </View>
  );
}

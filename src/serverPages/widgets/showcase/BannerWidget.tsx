import { useLayoutEffect, useRef, useState, type ComponentRef } from 'react';
import { Platform, StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { number } from '@/designsystem/styles/styleReaders';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import type { BannerWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';
import { placeName, TappablePicture } from '../TappablePicture';
import { bannerColumnWidth, bannerSize } from './bannerSizes';

/** A picture that can be tapped, or several of them in a row or a grid. */
export function BannerWidget({ widgetData }: WidgetProps<BannerWidgetData>) {
  const { bannerListViewType, containerStyle, gap } = widgetData;
  const banners = listOf(widgetData.renderableComponents);
  const { width, ...measured } = useMeasuredWidth();
  const columnWidth = bannerColumnWidth(width, banners.length, widgetData);

  return (
    <View {...measured} style={banners.length === 1 ? styles.single : styles.row}>
      <View style={[styles.list, { gap: number(gap) }, drawableStyle(containerStyle)]}>
        {banners.map(
          ({ value, action }, index) =>
            value && (
              <TappablePicture
                key={index}
                image={value}
                action={action}
                place={placeName(index, banners.length)}
                shareType="CLIENT_SHARE_IMAGE"
                {...bannerSize(bannerListViewType, value, { columnWidth, windowWidth })}
              />
            ),
        )}
      </View>
    </View>
  );
}

/** Measures a view before the first frame is painted. `onLayout` alone would be a frame late. */
function useMeasuredWidth() {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    if (Platform.OS === 'web') {
      setWidth(ref.current?.getBoundingClientRect().width ?? 0);
    } else {
      // On phones, `measure` answers at once. In browsers it doesn't.
      ref.current?.measure((_x, _y, measured) => setWidth(measured));
    }
  }, []);
  return {
    ref,
    width,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width),
  };
}

const styles = StyleSheet.create({
  single: { alignItems: 'center' },
  row: { flexDirection: 'row' },
  list: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap' },
});

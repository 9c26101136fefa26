import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { Pager } from '@/designsystem/pager/Pager';
import type { CarouselWidgetData } from '@/network/wire/carousel';
import type { WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';

export function CarouselWidget({ widgetData }: WidgetProps<CarouselWidgetData>) {
  const items = listOf(widgetData.renderableComponents);
  const width = items[0]?.value?.primaryImage?.width ?? windowWidth;
  return items.length > 0 ? (
    <Pager
      count={items.length}
      pageWidth={width + 8}
      width={windowWidth}
      renderPage={(page) => <TesselImageComponent value={items[page]?.value?.primaryImage} />}
    />
  ) : null;
}

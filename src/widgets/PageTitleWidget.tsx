import { Header } from './header/Header';
import { TapArea } from './TapArea';
import { useTapAction } from './useTapAction';

import type { PageTitleData } from '@/network/wire/PageTitleData';
import type { WidgetProps } from '@/network/wire/WidgetProps';

export function PageTitleWidget({ widgetData }: WidgetProps<PageTitleData>) {
  const tap = useTapAction();
  const { value, action } = widgetData.pageTitle ?? {};
  return (
    value && (
      <TapArea onTap={action && (() => tap(action))}>
        <Header value={value} />
      </TapArea>
    )
  );
}

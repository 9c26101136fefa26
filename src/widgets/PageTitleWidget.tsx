import type { PageTitleData } from '@/network/wire/PageTitleData';
import type { WidgetProps } from '@/network/wire/WidgetProps';
import { Header } from './header/Header';
import { TapArea } from './TapArea';

export function PageTitleWidget({ widgetData }: WidgetProps<PageTitleData>) {
  const { value, action } = widgetData.pageTitle ?? {};
  return value ? (
    <TapArea action={action}>
      <Header value={value} />
    </TapArea>
  ) : null;
}

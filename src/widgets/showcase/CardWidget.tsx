import { StyleSheet } from 'react-native';
import { ActionArea } from '@/cards/ActionArea';
import { CardMapper } from '@/cards/ValueMapper';
import type { CardWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';

/** One card, which can be tapped as a whole. */
export function CardWidget({ widgetData, dataId }: WidgetProps<CardWidgetData>) {
  const { value, action } = widgetData.card ?? {};
  return value ? (
    <ActionArea action={action} style={styles.filling}>
      {CardMapper(value, dataId, action)}
    </ActionArea>
  ) : null;
}

const styles = StyleSheet.create({ filling: { flex: 1 } });

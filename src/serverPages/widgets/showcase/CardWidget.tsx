import { StyleSheet, View } from 'react-native';
import type { CardWidgetData } from '@/network/wire/showcase';
import type { WidgetProps } from '@/network/wire/widget';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { CardArea } from '@/serverPages/cards/CardArea';
import { CardMapper } from '@/serverPages/cards/ValueMapper';

/** One card, which can be tapped as a whole. */
export function CardWidget({ widgetData, dataId }: WidgetProps<CardWidgetData>) {
  const tap = useTapAction();
  const { value, action } = widgetData.card ?? {};
  const card = value && CardMapper(value, dataId, action);
  if (!card) {
    return null;
  }
  return action ? (
    <CardArea card={value} activeOpacity={1} onPress={() => tap(action)} style={styles.filling}>
      {card}
    </CardArea>
  ) : (
    <View style={styles.filling}>{card}</View>
  );
}

const styles = StyleSheet.create({ filling: { flex: 1 } });

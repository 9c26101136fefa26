import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import type { Action } from '@/network/wire/Action';
import type { RichCard } from '@/network/wire/CardValue';
import { ActionButtons } from './ActionButtons';
import { OrientationType } from './OrientationType';
import { CardBox } from './parts/CardBox';
import { CardStatus } from './parts/CardStatus';
import { NextButton } from './parts/NextButton';
import { PrimitiveCardView } from './PrimitiveCardView';

export interface RichCardProps extends Omit<
  RichCard,
  'type' | 'cardType' | 'viewType' | 'renderableAvatar'
> {
  dataId?: string;
  /** Gets the actions of the small buttons in place of their own handlers. */
  onActionButtonClicked?: (action: Action) => void;
}

/** A primitive card with a button, a status and small buttons at its end. */
export function RichCardView(card: RichCardProps) {
  const { formatViewStylesForUI } = useStyles();
  const { style, description, orientation } = card;
  // Without an orientation this card keeps its end narrow, while the one inside it is a row.
  const isRow = orientation === OrientationType.LANDSCAPE;
  return (
    <CardBox
      picture={card.backgroundImage?.source}
      style={[
        styles.card,
        formatViewStylesForUI(style),
        description?.value?.noOfLines ? styles.stretched : undefined,
      ]}
    >
      <View style={isRow ? styles.filling : styles.asWideAsCard}>
        <PrimitiveCardView
          icon={card.icon}
          iconBackgroundColor={card.iconBackgroundColor}
          iconSize={card.iconSize}
          avatar={card.avatar}
          superTitle={card.superTitle}
          title={card.title}
          description={description}
          body={card.body}
          tagValue={card.tagValue}
          orientation={orientation}
          alignItems={style?.alignItems}
          dataId={card.dataId}
        />
      </View>
      {card.next?.value ? <NextButton {...card.next} /> : null}
      <CardStatus status={card.statusText} subStatus={card.subStatusText} isRow={isRow} />
      <ActionButtons
        buttons={card.actionButtons}
        onActionButtonClicked={card.onActionButtonClicked}
      />
    </CardBox>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', justifyContent: 'space-between', overflow: 'hidden' },
  stretched: { alignItems: 'stretch' },
  filling: { flex: 1 },
  // Browsers would draw a long text on one line, beyond the card's edge. It also leaves room for
  // what stands beside it.
  asWideAsCard: { maxWidth: '100%', flexShrink: 1 },
});

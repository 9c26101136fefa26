import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import { OrientationType, type RichCard } from '@/network/wire/card';
import type { RenderableComponent, RichTextValue } from '@/network/wire/value';
import { ActionArea } from './ActionArea';
import { ActionButtons, NextButton } from './CardButtons';
import { CardBox, PrimitiveCardView } from './PrimitiveCardView';

interface RichCardProps extends Omit<
  RichCard,
  'type' | 'cardType' | 'viewType' | 'renderableAvatar'
> {
  dataId?: string;
  /** Receives the action of a pressed small button. By default the button runs it itself. */
  onActionButtonClicked?: (action: Action) => void;
}

/** A primitive card with a button, a status and small buttons at its end. */
export function RichCardView(card: RichCardProps) {
  return (
    <RichCardFrame card={card}>
      {card.next?.value ? <NextButton {...card.next} /> : null}
      <CardStatus status={card.statusText} subStatus={card.subStatusText} isRow={isRowOf(card)} />
      <ActionButtons
        buttons={card.actionButtons}
        onActionButtonClicked={card.onActionButtonClicked}
      />
    </RichCardFrame>
  );
}

// Only "LANDSCAPE" is a row here. The primitive card inside is also a row without an orientation.
const isRowOf = ({ orientation }: RichCardProps) => orientation === OrientationType.LANDSCAPE;

interface FrameProps extends PropsWithChildren {
  card: RichCardProps;
  /** The texts change by themselves, and screen readers have to read out each change. */
  isLive?: boolean;
}

/** A primitive card with the children at its end. */
export function RichCardFrame({ card, isLive, children }: FrameProps) {
  const { formatViewStylesForUI } = useStyles();
  const { style, description } = card;
  return (
    <CardBox
      picture={card.backgroundImage?.source}
      style={[
        styles.card,
        formatViewStylesForUI(style),
        description?.value?.noOfLines ? styles.stretched : undefined,
      ]}
    >
      <View
        aria-live={isLive ? 'polite' : undefined}
        style={isRowOf(card) ? styles.filling : styles.asWideAsCard}
      >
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
          orientation={card.orientation}
          alignItems={style?.alignItems}
          dataId={card.dataId}
        />
      </View>
      {children}
    </CardBox>
  );
}

interface CardStatusProps {
  status?: RenderableComponent<RichTextValue>;
  subStatus?: RenderableComponent<RichTextValue>;
  isRow: boolean;
}

/** The status of a card: one or two texts at its end. */
export function CardStatus({ status, subStatus, isRow }: CardStatusProps) {
  const { formatTextStylesForUI } = useStyles();
  if (!status && !subStatus) {
    return null;
  }
  return (
    <View style={[styles.status, isRow ? styles.statusAtTop : styles.statusInMiddle]}>
      {status ? (
        <ActionArea action={status.action}>
          <TesselRichTextView
            richTextValue={inTextColor(status.value)}
            variant={TypographyVariant.Heading6}
            weight={FontWeight.Medium}
            showClipboard={false}
          />
        </ActionArea>
      ) : null}
      {subStatus ? (
        <ActionArea action={subStatus.action} style={isRow && styles.subStatus}>
          <TesselRichTextView
            richTextValue={inTextColor(subStatus.value)}
            variant={TypographyVariant.Body2}
            weight={FontWeight.Medium}
            style={formatTextStylesForUI(inTextColor(subStatus.value)?.style)}
            icon={subStatus.value?.icon}
          />
        </ActionArea>
      ) : null}
    </View>
  );
}

/** `textColor` replaces the colour of the style, even if `textColor` is undefined. */
function inTextColor(value?: RichTextValue): RichTextValue | undefined {
  return value && { ...value, style: { ...value.style, color: value.textColor } };
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', justifyContent: 'space-between', overflow: 'hidden' },
  stretched: { alignItems: 'stretch' },
  filling: { flex: 1 },
  // Without this, browsers would draw a long text on one line, beyond the edge of the card. It also
  // leaves room for the views beside the text.
  asWideAsCard: { maxWidth: '100%', flexShrink: 1 },
  status: { alignItems: 'flex-end' },
  statusAtTop: { alignSelf: 'flex-start' },
  statusInMiddle: { alignItems: 'center' },
  subStatus: { minWidth: tesselDimension.normalizeHorizontal(60), alignItems: 'flex-end' },
});

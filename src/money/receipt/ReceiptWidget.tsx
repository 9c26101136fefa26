import { Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { Picture } from '@/designsystem/image/Picture';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import { CardType, type RichCard } from '@/network/wire/card';
import type { PaymentDetailsValue, ReceiptData } from '@/network/wire/receipt';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { listOf } from '@/platform/json';
import { reportClick } from '@/serverPages/actions/runAction';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { CardDescription, CardText } from '@/serverPages/cards/CardText';
import { RichCardView } from '@/serverPages/cards/RichCardView';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';
import { TagView } from '@/serverPages/widgets/TagView';

type OnShareClicked = (action: Action) => void;

interface Props extends Pick<ReceiptData, 'renderableComponents'> {
  scale?: Animated.Value;
  onShareClicked?: OnShareClicked;
  /**
   * Draws the copy for a shared picture, which has the payment's details in place of the buttons.
   */
  isScreenshotMode?: boolean;
}

/** The receipt itself: its cards on a sheet of paper. */
export function ReceiptWidget({
  renderableComponents,
  scale,
  onShareClicked,
  isScreenshotMode = false,
}: Props) {
  return (
    <Animated.View style={[styles.receipt, scale && { transform: [{ scale }] }]}>
      <Paper edge="RECEIPT_EXPANDED" style={styles.corners} />
      {listOf(renderableComponents).map(
        ({ value }, index) =>
          value && (
            <ErrorBoundary key={index} resetKey={value}>
              <ReceiptCard {...{ value, onShareClicked, isScreenshotMode }} />
            </ErrorBoundary>
          ),
      )}
    </Animated.View>
  );
}

interface PaperProps {
  edge: 'RECEIPT_EXPANDED' | 'RECEIPT_COLLAPSED';
  style?: StyleProp<ViewStyle>;
}

/**
 * The paper behind the receipt. Its jagged lower edge keeps its shape however long the receipt is.
 */
export function Paper({ edge, style }: PaperProps) {
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, styles.behind]}>
      <View style={[styles.paper, style]} />
      <Picture source={IMAGE_ASSETS[edge]} resizeMode="stretch" style={styles.edge} />
    </View>
  );
}

interface ReceiptCardProps extends Pick<Props, 'onShareClicked' | 'isScreenshotMode'> {
  value: RichCard;
}

function ReceiptCard({ value, onShareClicked, isScreenshotMode }: ReceiptCardProps) {
  switch (value.cardType) {
    case CardType.MORE_DETAILS:
      return isScreenshotMode ? null : <MoreDetails {...value} onShareClicked={onShareClicked} />;
    case CardType.TRANSACTION_DETAILS:
      return isScreenshotMode ? ValueMapper(value) : null;
    case CardType.PAYMENT_DETAILS:
    case CardType.RECHARGE_DETAILS:
      return (
        <>
          <PaymentDetails {...(value as PaymentDetailsValue)} />
          <CardDivider card={value} />
        </>
      );
    default:
      return (
        <>
          {ValueMapper(value)}
          <CardDivider card={value} />
        </>
      );
  }
}

/** A divider as wide as the card above it. */
function CardDivider({ card: { style } }: { card: RichCard }) {
  const { formatViewStylesForUI } = useStyles();
  const sides = { paddingLeft: style?.marginLeft, paddingRight: style?.marginRight };
  return <DottedDivider style={formatViewStylesForUI(sides)} />;
}

/** The payee and the amount. */
export function PaymentDetails({
  superTitle,
  title,
  description,
  icon,
  tagValue,
  style,
}: PaymentDetailsValue) {
  const { formatViewStylesForUI } = useStyles();
  return (
    <View style={[styles.wide, formatViewStylesForUI(style)]}>
      <View style={styles.row}>
        <View style={styles.texts}>
          {superTitle ? <Headline value={superTitle} /> : null}
          {title?.value ? <Headline value={title.value} /> : null}
          <CardDescription description={description} />
        </View>
        {icon ? <TesselImageComponent value={icon} /> : null}
      </View>
      <TagView {...tagValue} />
    </View>
  );
}

function Headline({ value }: { value: NonNullable<PaymentDetailsValue['superTitle']> }) {
  return <CardText value={value} variant={TypographyVariant.Heading5} weight={FontWeight.Bold} />;
}

interface DividerProps {
  style?: StyleProp<ViewStyle>;
  width?: number;
  height?: number;
}

export function DottedDivider({ style, width, height = 4 }: DividerProps) {
  return (
    <View style={[styles.wide, style]}>
      <Svg aria-hidden width={width ?? '100%'} height={height} viewBox="0 0 248 2" fill="none">
        <Path d="M0 1h248" stroke={tesselPalette.color_gray_300} strokeDasharray="4 4" />
      </Svg>
    </View>
  );
}

type MoreDetailsProps = RichCard & Pick<Props, 'onShareClicked'>;

/** The card with the receipt's buttons. */
export function MoreDetails({ onShareClicked, ...card }: MoreDetailsProps) {
  const tap = useTapAction();

  function runAction(action: Action) {
    if (onShareClicked && sharesReceipt(action)) {
      // The action handler, which otherwise reports the click, doesn't get this action.
      reportClick(action.tracking);
      onShareClicked(action);
    } else {
      tap(action);
    }
  }
  return <RichCardView {...card} onActionButtonClicked={runAction} />;
}

function sharesReceipt({ type, params }: Action): boolean {
  return (
    type === ActionTypes.CLIENT_SHARE &&
    params?.dataAction?.shareContext?.shareType === 'SCREENSHOT'
  );
}

/** The height of the jagged edge with its shadow. */
export const PAPER_EDGE = 16;

const styles = StyleSheet.create({
  receipt: { marginHorizontal: 24, paddingBottom: PAPER_EDGE, alignItems: 'center' },
  behind: { pointerEvents: 'none' },
  paper: { flex: 1, backgroundColor: tesselPalette.white },
  corners: { borderTopLeftRadius: 20, borderTopRightRadius: 20 },
  // Overlaps the paper by one point, because the paper may end between two pixels.
  edge: { width: '100%', height: PAPER_EDGE, marginTop: -1 },
  wide: { alignSelf: 'stretch' },
  row: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
});

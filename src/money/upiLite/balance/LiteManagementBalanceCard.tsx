import { Pressable, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { LottieView } from '@/designsystem/animation/LottieView';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { ButtonValue, RenderableComponent, RichTextValue } from '@/network/wire/value';
import { selectLiteBalanceUpdate, setLiteBalanceUpdating } from '@/npci/UPILiteSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import type { LottieSource } from '@/platform/assets/lottieAssets';
import { staticImage } from '@/platform/assets/staticImage';
import { limitWait } from '@/platform/async';
import { newId } from '@/platform/chance';
import { dispatch, whenInState } from '@/platform/storeRef';
import { askBackend } from '@/serverPages/actions/askBackend';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { CardText } from '@/serverPages/cards/CardText';
import { watchForReset } from '@/session/session';
import type { BalanceLayoutProps } from './balanceLayout';
import { refreshButton, walletTitle } from './balanceRules';

/** The balance on the management page of the wallet, with a button that refreshes it. */
export function LiteManagementBalanceCard({ card, wallet }: BalanceLayoutProps) {
  const { formatViewStylesForUI } = useStyles();
  const tap = useTapAction();
  const { title, next, tagValue } = card;
  const text = walletTitle(wallet, { cardType: card.cardType, displayLabel: '' });
  return (
    <View style={formatViewStylesForUI(card.style)}>
      <View style={[styles.whole, tagValue?.richText ? styles.ends : styles.below]}>
        <View style={styles.column}>
          <Line value={card.superTitle} />
          <View style={styles.row}>
            <View aria-live="polite" style={styles.title}>
              <Line
                value={{ ...title?.value, text, actionButtons: undefined }}
                weight={FontWeight.Medium}
              />
            </View>
            <RefreshSign button={refreshButton(title?.value)} />
          </View>
          <Line value={card.description?.value} weight={FontWeight.Medium} />
        </View>
        {next?.value ? <TesselButton value={next.value} onClick={() => tap(next.action)} /> : null}
      </View>
      <Line value={tagValue?.richText} />
    </View>
  );
}

function Line({ value, weight }: { value?: RichTextValue; weight?: FontWeight }) {
  return value ? (
    <CardText
      value={value}
      variant={value.typographyVariant ?? TypographyVariant.Body1}
      weight={weight}
      icon={value.icon}
    />
  ) : null;
}

/**
 * Refreshes the balance. It shows an animation until the new balance is there, even if the page has
 * been fetched again and the card is a new one.
 */
function RefreshSign({ button }: { button?: RenderableComponent<ButtonValue> }) {
  const isRefreshing = useSelector(selectLiteBalanceUpdate);
  const { value, action } = button ?? {};
  if (!value) {
    return null;
  }
  return (
    <Pressable
      role="button"
      aria-label={value.image?.alternateText || value.title || 'Refresh balance'}
      aria-busy={isRefreshing}
      disabled={value.disabled || isRefreshing}
      hitSlop={12}
      onPress={() => action && void refresh(action)}
    >
      {isRefreshing ? (
        <LottieView source={turningSign} loop autoPlay {...signSize} />
      ) : (
        <TesselImageComponent value={{ ...signSize, ...value.image, ...refreshPicture }} />
      )}
    </Pressable>
  );
}

/**
 * Starts a refresh. The step that stores the new balance ends it. If the call fails or no such step
 * comes, the refresh ends here.
 */
async function refresh(action: Action): Promise<void> {
  const hasUserLeft = watchForReset();
  const stop = () => hasUserLeft() || dispatch(setLiteBalanceUpdating(false));
  dispatch(setLiteBalanceUpdating(true));
  reportRefresh();
  const answer = await askBackend(action).catch(() => undefined);
  if (!answer || answer.error || answer.data?.RESPONSE?.actionSuccess === false) {
    stop();
  } else {
    const isOver = whenInState((state) => (selectLiteBalanceUpdate(state) ? undefined : true));
    await limitWait(isOver, LONGEST_STEP).catch(stop);
  }
}

/** The library needs less time than this, in milliseconds, to update the wallet and read it. */
const LONGEST_STEP = 30_000;

function reportRefresh(): void {
  const eventName = 'lite_balance_refresh_wd_it';
  const params = {
    en: eventName,
    iid: `Body_Widget-${newId()}`,
    wn: 'Body_Widget',
    ck: 'lite_balance_refresh',
  };
  reportEvent('ACTION_CLICKED', eventName, ['ALL'], params);
}

const turningSign = require('@/assets/lottie/Refresh.lottie') as LottieSource;
const signSize = { width: 24, height: 24 };
const refreshPicture = { source: staticImage('upi_lite/refresh.png') };

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  // The server's style for the card may centre its content or put it in a row, so the content fills
  // the whole card.
  whole: { flexGrow: 1, alignSelf: 'stretch' },
  below: { gap: normalizeVertical(12) },
  ends: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: normalizeHorizontal(8),
  },
  column: { gap: normalizeVertical(4), flexShrink: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: normalizeHorizontal(8) },
  title: { flexShrink: 1 },
});

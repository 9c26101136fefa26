/*
 * Draws the UPI Lite card in the layout that its `cardType` selects, using the server's card
 * together with the wallet state held in the phone's store. The wallet state decides what a tap
 * does: a bound wallet leads to the management page, any other follows an action sent by the
 * server. If `cardAction` names an automatic step, a runner that draws nothing is mounted beside
 * the layout and shares its card actions. The home layout is defined here, while the other layouts
 * are loaded on demand.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { LottieView } from '@/designsystem/animation/LottieView';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { RichTextValue } from '@/network/wire/value';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { isRecord, ownEntry } from '@/platform/json';
import { lazyView } from '@/platform/ui/lazyView';
import { CardArea } from '@/serverPages/cards/CardArea';
import { CardText } from '@/serverPages/cards/CardText';
import { AutomaticStepRunner, automaticStepOf } from './automaticStep';
import { useWalletSettings, type BalanceCard, type BalanceLayoutProps } from './balanceLayout';
import { homePicture, shownWallet, walletTitle, withPicture } from './balanceRules';
import { createCardActions } from './createCardActions';

/** The card of the wallet on the home page, in the profile and on the management page. */
export function UPILiteBalanceCard({ cardAction, ...card }: BalanceCard & { cardAction?: Action }) {
  // An unknown card type or a title without a value draws nothing. `LiveCard` isn't mounted then,
  // so no automatic step runs either.
  const Layout = ownEntry(layouts, card.cardType ?? '');
  return Layout && card.title?.value ? (
    <LiveCard Layout={Layout} card={card} cardAction={cardAction} />
  ) : null;
}

interface LiveCardProps extends Pick<BalanceLayoutProps, 'card'> {
  Layout: ComponentType<BalanceLayoutProps>;
  cardAction?: Action;
}

function LiveCard({ Layout, card, cardAction }: LiveCardProps) {
  // `shownWallet` builds a new object at each call. `shallowEqual` compares its fields, so the
  // card isn't drawn again for unrelated store changes.
  const wallet = useSelector(
    ({ UPILiteStore }: { UPILiteStore: UPILiteState }) => shownWallet(UPILiteStore),
    shallowEqual,
  );
  const navigation = use(NavigationContext);
  // The initializer runs once, so the card keeps one set of actions across renders. Focus is asked
  // for when an action needs it, and a card outside any navigator counts as focused.
  const [{ openPage, tap, runStep }] = useState(() =>
    createCardActions(() => navigation?.isFocused() ?? true),
  );

  // The store is trusted over the server here: once the wallet is bound, a tap ignores the card's
  // own action, which may still offer activation. For an unbound wallet, the profile card uses the
  // action of its button.
  const press = () => {
    if (wallet.isBound) {
      openPage(managementPage);
    } else {
      tap(card.cardType === 'UPI_LITE_PROFILE' ? card.next?.action : cardAction);
    }
  };
  return (
    <>
      {cardAction && automaticStepOf(cardAction) ? (
        <AutomaticStepRunner action={cardAction} runStep={runStep} />
      ) : null}
      <Layout card={card} wallet={wallet} onPress={press} />
    </>
  );
}

const managementPage: Action = {
  type: 'NAVIGATION',
  url: '/upi_lite/management',
  params: {},
  tracking: { ck: '' },
  loginType: 'LOGIN_NOT_REQUIRED',
};

/** One line of text. A picture is added if the wallet needs the user's attention. */
function BalanceHomeCard({ card, wallet, onPress }: BalanceLayoutProps) {
  // The remaining settings are keyed by the names that `homePicture` returns, so its result
  // indexes `pictures` directly.
  const { displayLabel, lowBalanceAmount, ...pictures } = useWalletSettings();
  const text = walletTitle(wallet, { cardType: card.cardType, displayLabel });
  // Only the text changes; the server's styling and icon stay. With the label "UPI Lite" and a
  // balance of 150, it reads "UPI Lite Balance:  ₹150".
  const value: RichTextValue = { ...card.title?.value, text };
  const picture = homePicture(wallet, lowBalanceAmount);
  return (
    <View aria-live="polite">
      <CardArea card={{ ...card, title: { value } }} onPress={onPress} style={styles.line}>
        <CardText value={value} variant={TypographyVariant.Body1} icon={value.icon} />
        {wallet.isReactivating ? (
          <LottieView
            source={LOTTIE_ASSETS.ACTION_LOADER_LOTTIE}
            loop
            autoPlay
            width={20}
            height={20}
          />
        ) : (
          isRecord(card.icon) &&
          picture && <ImageComponentResolve value={withPicture(card.icon, pictures[picture])} />
        )}
      </CardArea>
    </View>
  );
}

/**
 * The lazy layouts are created once, at module level. Creating them during a render would give
 * React a new component type each time and remount the card.
 */
const layouts: Readonly<Record<string, ComponentType<BalanceLayoutProps>>> = {
  UPI_LITE_HOME: BalanceHomeCard,
  UPI_LITE_PROFILE: lazyView(
    async () => (await import('./BalanceProfileCard')).TappableProfileCard,
  ),
  UPI_LITE_CHECK_BALANCE: lazyView(
    async () => (await import('./BalanceProfileCard')).BalanceProfileCard,
  ),
  BALANCE_CARD: lazyView(
    async () => (await import('./LiteManagementBalanceCard')).LiteManagementBalanceCard,
  ),
};

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: tesselDimension.normalizeHorizontal(8),
    // The line has the same height with and without the picture.
    minHeight: 24,
  },
});

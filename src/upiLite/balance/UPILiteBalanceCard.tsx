/*
 * Shows the wallet's state in the form that the card's type asks for, and decides what a press
 * does. UPILiteBalanceCard looks the type up in `forms`; LiveCard then reads the wallet from the
 * store, creates the card's actions and passes wallet and press handler to the form. The forms
 * themselves hold no state: they combine the server's card with texts, tags and pictures from the
 * balance rules. An action that is an automatic step is handed to AutomaticStepTaker beside the
 * form.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { ActionLoader } from '@/cards/ActionLoader';
import { CardArea } from '@/cards/CardArea';
import { NextButton } from '@/cards/CardButtons';
import { CardText } from '@/cards/CardText';
import { CardBox, PrimitiveCardView } from '@/cards/PrimitiveCardView';
import { LottieView } from '@/designsystem/animation/LottieView';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import { OrientationType, type RichCard } from '@/network/wire/card';
import type { RichTextValue } from '@/network/wire/value';
import type { UPILiteState } from '@/npci/UPILiteSlice';
import { LOTTIE_ASSETS } from '@/platform/assets/lottieAssets';
import { ownEntry } from '@/platform/json';
import { DEFAULT_UPI_LITE_CONFIG } from '@/platform/remoteConfig/defaults';
import { fetchUPILiteConfig } from '@/platform/remoteConfig/fetchUPILiteConfig';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { AutomaticStepTaker, automaticStepOf } from './automaticStep';
import {
  homePicture,
  shownWallet,
  walletDescription,
  walletTag,
  walletTitle,
  withPicture,
  type ShownWallet,
} from './balanceRules';
import { createCardActions } from './createCardActions';
import { LiteManagementBalanceCard } from './LiteManagementBalanceCard';

interface BalanceCard extends RichCard {
  dataId?: string;
}

interface FormProps {
  card: BalanceCard;
  wallet: ShownWallet;
  onPress: () => void;
}

/** The wallet on home, in the profile and where it is managed. */
export function UPILiteBalanceCard({ cardAction, ...card }: BalanceCard & { cardAction?: Action }) {
  // A card needs both a form for its type and a title value. Otherwise LiveCard isn't mounted, so
  // an automatic step in `cardAction` isn't taken either.
  const Form = ownEntry(forms, card.cardType ?? '');
  return Form && card.title?.value ? (
    <LiveCard Form={Form} card={card} cardAction={cardAction} />
  ) : null;
}

interface LiveCardProps extends Pick<FormProps, 'card'> {
  Form: ComponentType<FormProps>;
  cardAction?: Action;
}

function LiveCard({ Form, card, cardAction }: LiveCardProps) {
  // Compares field by field, so a new object with the same values doesn't draw the card again.
  const wallet = useSelector(
    ({ UPILiteStore }: { UPILiteStore: UPILiteState }) => shownWallet(UPILiteStore),
    shallowEqual,
  );
  // Reading the context directly gives undefined outside a navigator, where useNavigation would
  // throw. The card then counts as being in front.
  const navigation = use(NavigationContext);
  // The initializer runs once for each mounted card. The actions count their running calls, and
  // `tap` relies on that count to ignore repeated taps; creating them anew at each render would
  // start it at 0 again. Focus is asked for when a step needs it, not at render.
  const [{ openPage, tap, takeStep }] = useState(() =>
    createCardActions(() => navigation?.isFocused() ?? true),
  );

  const press = () => {
    if (wallet.isBound) {
      openPage(managementPage);
    } else {
      // Only a wallet that isn't bound gets here. A profile card uses the action of its button,
      // the other types use `cardAction`. With neither, `tap` does nothing.
      tap(card.cardType === 'UPI_LITE_PROFILE' ? card.next?.action : cardAction);
    }
  };
  // The step taker shares the actions with the press handler, so a request that a step sends
  // through them also blocks taps until it ends.
  return (
    <>
      {cardAction && automaticStepOf(cardAction) ? (
        <AutomaticStepTaker action={cardAction} takeStep={takeStep} />
      ) : null}
      <Form card={card} wallet={wallet} onPress={press} />
    </>
  );
}

/**
 * This page is fixed here and not read from the card, so a bound wallet opens it even if the card
 * carries no action.
 */
const managementPage: Action = {
  type: 'NAVIGATION',
  url: '/upi_lite/management',
  params: {},
  tracking: { ck: '' },
  loginType: 'LOGIN_NOT_REQUIRED',
};

/** One line, and a picture that asks for a tap where there is a reason for one. */
function BalanceHomeCard({ card, wallet, onPress }: FormProps) {
  // What remains in `pictures` is keyed by the names that homePicture returns, LOW_BALANCE and
  // ACTIVATE.
  const { displayLabel, lowBalanceAmount, ...pictures } = useWalletSettings();
  const text = walletTitle(wallet, { cardType: card.cardType, displayLabel });
  // The text must follow the spread: it replaces the server's, while the icon and the other fields
  // of the title stay.
  const value: RichTextValue = { ...card.title?.value, text };
  const picture = homePicture(wallet, lowBalanceAmount);
  // CardArea gets the card with the new title, so it works with the text that is shown. The loader
  // takes the picture's place during reactivation. Otherwise a picture needs a reason from
  // homePicture and also an icon on the card, into which it is put.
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
          card.icon &&
          picture && <ImageComponentResolve value={withPicture(card.icon, pictures[picture])} />
        )}
      </CardArea>
    </View>
  );
}

function TappableProfileCard(props: FormProps) {
  return (
    <CardArea card={props.card} onPress={props.onPress}>
      <BalanceProfileCard {...props} />
    </CardArea>
  );
}

/** A card of the server's, in which the phone puts the balance. */
function BalanceProfileCard({ card, wallet, onPress }: FormProps) {
  const { formatViewStylesForUI } = useStyles();
  const { lowBalanceAmount } = useWalletSettings();
  const { style, orientation, description } = card;
  // The live region lets a screen reader announce a changed balance once it has finished speaking.
  // `walletDescription` is called even if the card has no description, so the phone can still
  // supply one.
  return (
    <CardBox
      picture={card.backgroundImage?.source}
      style={[
        styles.ends,
        formatViewStylesForUI(style),
        description?.value?.noOfLines ? styles.stretched : undefined,
      ]}
    >
      <View
        aria-live="polite"
        style={orientation === OrientationType.LANDSCAPE ? styles.filling : styles.shrinking}
      >
        <PrimitiveCardView
          icon={card.icon}
          iconBackgroundColor={card.iconBackgroundColor}
          iconSize={card.iconSize}
          avatar={card.avatar}
          superTitle={card.superTitle}
          title={card.title}
          description={{ ...description, value: walletDescription(wallet, description?.value) }}
          body={card.body}
          tagValue={walletTag(wallet, lowBalanceAmount, card.tagValue)}
          orientation={orientation}
          alignItems={style?.alignItems}
          dataId={card.dataId}
        />
      </View>
      <ProfileButton next={card.next} isBusy={wallet.isReactivating} onPress={onPress} />
    </CardBox>
  );
}

interface ProfileButtonProps extends Pick<FormProps, 'onPress'> {
  next: BalanceCard['next'];
  isBusy: boolean;
}

function ProfileButton({ next, isBusy, onPress }: ProfileButtonProps) {
  if (!next?.value) {
    return null;
  }
  // Reactivation has to be ruled out here, or a button without an action would hide the loader.
  if (!next.action && !isBusy) {
    return <NextButton {...next} />;
  }
  return (
    <View style={styles.centred}>
      {isBusy ? <ActionLoader /> : <TesselButton value={next.value} onClick={onPress} />}
    </View>
  );
}

/**
 * The keys are the card types of the server, and a type without an entry draws nothing.
 * BALANCE_CARD takes just the card and the text of the balance and leaves the press handler
 * unused. UPI_LITE_CHECK_BALANCE has the same look as the profile but no CardArea around it, so
 * the handler reaches only its button.
 */
const forms: Readonly<Record<string, ComponentType<FormProps>>> = {
  BALANCE_CARD: ({ card, wallet }) => (
    <LiteManagementBalanceCard
      card={card}
      balance={walletTitle(wallet, { cardType: card.cardType, displayLabel: '' })}
    />
  ),
  UPI_LITE_HOME: BalanceHomeCard,
  UPI_LITE_PROFILE: TappableProfileCard,
  UPI_LITE_CHECK_BALANCE: BalanceProfileCard,
};

const useWalletSettings = () =>
  useSetting(() => {
    // The fallbacks use `||`, so an empty label or picture address in the configuration also gives
    // way to the default. `lowBalanceAmount` is passed on as it comes.
    const { uiDetails, lowBalanceAmount, images } = fetchUPILiteConfig();
    const { homeLowBalance, homeActivateLite } = DEFAULT_UPI_LITE_CONFIG.images;
    return {
      displayLabel: uiDetails.displayLabel || 'UPI Lite',
      lowBalanceAmount,
      LOW_BALANCE: images.homeLowBalance || homeLowBalance,
      ACTIVATE: images.homeActivateLite || homeActivateLite,
    };
  });

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: tesselDimension.normalizeHorizontal(8),
  },
  ends: { flexDirection: 'row', justifyContent: 'space-between', overflow: 'hidden' },
  stretched: { alignItems: 'stretch' },
  filling: { flex: 1 },
  shrinking: { maxWidth: '100%', flexShrink: 1 },
  centred: { alignItems: 'center', justifyContent: 'center' },
});

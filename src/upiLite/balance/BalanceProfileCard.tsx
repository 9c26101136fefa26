/*
 * Draws a wallet card from two sources: the server's card gives the layout, pictures and title,
 * and the phone's wallet state gives the description and takes part in the tag.
 * TappableProfileCard puts the same card into a CardArea, so `onPress` serves both the area and
 * the button inside. While the wallet is being reactivated, a loader takes the button's place.
 */
import { StyleSheet, View } from 'react-native';
import { ActionLoader } from '@/cards/ActionLoader';
import { CardArea } from '@/cards/CardArea';
import { NextButton } from '@/cards/CardButtons';
import { CardBox, PrimitiveCardView } from '@/cards/PrimitiveCardView';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { useStyles } from '@/designsystem/styles/useStyles';
import { OrientationType } from '@/network/wire/card';
import { useWalletSettings, type BalanceCard, type BalanceFormProps } from './balanceForm';
import { walletDescription, walletTag } from './balanceRules';

export function TappableProfileCard(props: BalanceFormProps) {
  return (
    <CardArea card={props.card} onPress={props.onPress}>
      <BalanceProfileCard {...props} />
    </CardArea>
  );
}

/** A card of the server's, in which the phone puts the balance. */
export function BalanceProfileCard({ card, wallet, onPress }: BalanceFormProps) {
  const { formatViewStylesForUI } = useStyles();
  const { lowBalanceAmount } = useWalletSettings();
  const { style, orientation, description } = card;
  // `stretched` stands last, so it overrides an `alignItems` of the server's style. It applies
  // when the description has a number of lines; 0 counts as none.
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

interface ProfileButtonProps extends Pick<BalanceFormProps, 'onPress'> {
  next: BalanceCard['next'];
  isBusy: boolean;
}

function ProfileButton({ next, isBusy, onPress }: ProfileButtonProps) {
  // Without a value there is no place for a button, so no loader appears either, even while the
  // wallet is busy.
  if (!next?.value) {
    return null;
  }
  // A `next` without an action is drawn from its own data and doesn't get `onPress`. The test of
  // `isBusy` lets the loader come first.
  if (!next.action && !isBusy) {
    return <NextButton {...next} />;
  }
  // The button calls `onPress` and not `next.action`, so the owner of the card decides what a
  // press does.
  return (
    <View style={styles.centred}>
      {isBusy ? <ActionLoader /> : <TesselButton value={next.value} onClick={onPress} />}
    </View>
  );
}

const styles = StyleSheet.create({
  ends: { flexDirection: 'row', justifyContent: 'space-between', overflow: 'hidden' },
  stretched: { alignItems: 'stretch' },
  filling: { flex: 1 },
  shrinking: { maxWidth: '100%', flexShrink: 1 },
  centred: { alignItems: 'center', justifyContent: 'center' },
});

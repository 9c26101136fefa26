import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ActionLoader } from '@/serverPages/cards/ActionLoader';
import { CardArea } from '@/serverPages/cards/CardArea';
import { NextButton } from '@/serverPages/cards/CardButtons';
import { RichCardFrame } from '@/serverPages/cards/RichCardView';
import { useWalletSettings, type BalanceCard, type BalanceLayoutProps } from './balanceLayout';
import { walletDescription, walletTag } from './balanceRules';

export function TappableProfileCard(props: BalanceLayoutProps) {
  return (
    <CardArea card={props.card} onPress={props.onPress}>
      <BalanceProfileCard {...props} />
    </CardArea>
  );
}

/** A card from the server, to which the app adds the balance. */
export function BalanceProfileCard({ card, wallet, onPress }: BalanceLayoutProps) {
  const { lowBalanceAmount } = useWalletSettings();
  const { description, tagValue } = card;
  const shown = {
    ...card,
    description: { ...description, value: walletDescription(wallet, description?.value) },
    tagValue: walletTag(wallet, lowBalanceAmount, tagValue),
  };
  return (
    <RichCardFrame card={shown} isLive>
      <ProfileButton next={card.next} isBusy={wallet.isReactivating} onPress={onPress} />
    </RichCardFrame>
  );
}

interface ProfileButtonProps extends Pick<BalanceLayoutProps, 'onPress'> {
  next: BalanceCard['next'];
  isBusy: boolean;
}

function ProfileButton({ next, isBusy, onPress }: ProfileButtonProps) {
  if (!next?.value) {
    return null;
  }
  if (!next.action && !isBusy) {
    return <NextButton {...next} />;
  }
  return (
    <View style={styles.centred}>
      {isBusy ? <ActionLoader /> : <TesselButton value={next.value} onClick={onPress} />}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
});

/*
 * Draws a card with a title, a reason and an Allow button. The reason depends on the kind of
 * contact list, while the title and the button stay the same. The component keeps no state and
 * doesn't request the permission itself: it hands the press to `onPress`, and the caller decides
 * what follows.
 */
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { PrimitiveCardView } from '@/serverPages/cards/PrimitiveCardView';
import type { ContactProviderType } from './contactList';

/**
 * The `Record` type demands a text for each kind, so a new kind doesn't compile until it has one
 * here.
 */
const reasons: Readonly<Record<ContactProviderType, string>> = {
  SEND_MONEY: 'Allow Kavora to access your contacts to start sending money?',
  RECHARGE: 'Grant access to your contacts to easily select connections for recharge',
  WHITELISTED: 'Kindly enable permission to access contacts for requesting invites.',
};

interface Props {
  contactProviderType: ContactProviderType;
  onPress: () => void;
}

/** Asks for access to the phone's contacts, and says why the app needs it. */
export const ContactPermissionView = ({ contactProviderType, onPress }: Props) => (
  <View style={styles.card}>
    <PrimitiveCardView
      orientation="PORTRAIT"
      title={{
        value: {
          text: 'Allow contacts access',
          style: {
            color: tesselPalette.color_gray_800,
            fontSize: 20,
            lineHeight: 28,
            fontWeight: 'bold',
            textAlign: 'center',
          },
        },
      }}
      description={{
        value: {
          text: reasons[contactProviderType],
          style: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
        },
      }}
      style={{ alignItems: 'center' }}
    />
    <TesselButton
      value={{
        title: 'Allow',
        buttonViewType: 'SOLID',
        buttonTextSize: 16,
        buttonTextWeight: 'bold',
      }}
      onClick={onPress}
    />
  </View>
);

/**
 * Both functions run while the module loads, so the styles below hold fixed numbers and aren't
 * computed again for each render.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  card: {
    marginTop: normalizeVertical(12),
    paddingHorizontal: normalizeHorizontal(16),
    paddingVertical: normalizeVertical(16),
    gap: normalizeVertical(12),
    borderRadius: normalizeHorizontal(16),
    backgroundColor: tesselPalette.white,
  },
});

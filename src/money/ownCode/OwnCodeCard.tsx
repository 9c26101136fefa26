import { Image, StyleSheet, View } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { OwnCodeDetails } from '@/network/wire/action';
import { IMAGE_ASSETS } from '@/platform/assets/imageAssets';
import { windowHeight, windowWidth } from '@/platform/system/windowSize';
import { QRElement } from './QRElement';

/**
 * The card with the user's own code that is saved or shared as a picture. It's as large as the
 * screen.
 */
export function OwnCodeCard(details: OwnCodeDetails) {
  return (
    <View style={styles.card}>
      <Image source={IMAGE_ASSETS.LOGO_MARK_WITH_TITLE} style={styles.logo} />
      <TextView variant={TypographyVariant.Body1}>Scan and Pay using any UPI app</TextView>
      <QRElement qrString={details.qrString} />
      <TextView
        variant={TypographyVariant.Heading6}
        weight={FontWeight.Bold}
        style={styles.centred}
      >
        {cardTitle(details)}
      </TextView>
      <TextView variant={TypographyVariant.Body2} style={styles.centred}>
        {`UPI ID : ${details.payeeUpiId ?? ''}`}
      </TextView>
    </View>
  );
}

/** The name of the payee and, if the code has one, the amount. */
export function cardTitle({ amount, currency, payeeName }: OwnCodeDetails): string {
  // The server may send the amount as a text.
  const sum = Number(amount);
  const name = payeeName ?? '';
  return sum ? `Pay ${currency ?? ''}${sum.toFixed(2)} to ${name}` : name;
}

const styles = StyleSheet.create({
  card: {
    width: windowWidth,
    height: windowHeight,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 20,
    padding: 24,
    backgroundColor: tesselColors.gray[50],
  },
  logo: { width: 129, height: 43 },
  centred: { textAlign: 'center' },
});

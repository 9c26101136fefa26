import encodeQR from 'qr';
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Icon } from '@/designsystem/icons/Icon';
import { tesselPalette } from '@/designsystem/tokens/colors';

const SIDE = 200;
const LOGO = 60;

/** Draws a text as a QR code with the app's logo in its middle. */
export function QRElement({ qrString }: { qrString?: string }) {
  const code = drawCode(qrString);
  return code ? (
    <View role="img" aria-label="QR code" style={styles.code}>
      <Svg width={SIDE} height={SIDE} viewBox={`0 0 ${code.size} ${code.size}`}>
        <Path d={code.path} fill={tesselPalette.black} />
      </Svg>
      <View style={styles.logo}>
        <Icon name="LogoMark" width={LOGO} height={LOGO} />
      </View>
    </View>
  ) : null;
}

interface DrawnCode {
  /** The width in modules, including the empty edge that scanners need. */
  size: number;
  /** The dark modules as an SVG path. */
  path: string;
}

/** Returns `undefined` if the text is missing, of another type or too long for a QR code. */
export function drawCode(text: unknown): DrawnCode | undefined {
  if (typeof text !== 'string' || !text) {
    return undefined;
  }
  try {
    // The logo covers a part of the code. With less error correction, short texts would be
    // unreadable.
    const rows = encodeQR(text, 'raw', { ecc: 'high' });
    return { size: rows.length, path: rows.map(drawRow).join('') };
  } catch {
    return undefined;
  }
}

/** Draws one box for each run of dark modules in the row. */
function drawRow(row: readonly boolean[], y: number): string {
  const text = row.map((isDark) => (isDark ? '#' : ' ')).join('');
  return [...text.matchAll(/#+/g)]
    .map(({ index, 0: run }) => `M${index} ${y}h${run.length}v1h-${run.length}z`)
    .join('');
}

const styles = StyleSheet.create({
  code: {
    width: SIDE,
    height: SIDE,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tesselPalette.white,
  },
  logo: { position: 'absolute', backgroundColor: tesselPalette.white },
});

import encodeQR from 'qr';
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Icon } from '@/designsystem/icons/Icon';
import { tesselPalette } from '@/designsystem/tokens/colors';

const SIDE = 200;
const LOGO = 60;

/** A text as a code that any phone reads, with the app's logo on it. */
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
  /** In modules, with the clear edge that readers need. */
  size: number;
  /** The dark modules. */
  path: string;
}

/** Nothing for what is no text, or too long for a code. */
export function drawCode(text: unknown): DrawnCode | undefined {
  if (typeof text !== 'string' || !text) {
    return undefined;
  }
  try {
    // The logo covers so much that a lower level would leave short texts unreadable.
    const rows = encodeQR(text, 'raw', { ecc: 'high' });
    return { size: rows.length, path: rows.map(drawRow).join('') };
  } catch {
    return undefined;
  }
}

/** One box for each run of dark modules. */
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

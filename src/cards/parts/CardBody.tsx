import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { CardBodyRow } from '@/network/wire/CardValue';
import { listOf } from '@/platform/json/listOf';
import { TimerCountdown } from '../TimerCountdown';
import { ActiveText } from './ActiveText';

/** The rows below a card's description. They stand apart when the first one has a picture. */
export function CardBody({ rows }: { rows?: readonly CardBodyRow[] }) {
  const body = listOf(rows);
  const isSpaced = Boolean(body[0]?.image?.source);
  return body.length > 0 ? (
    <View style={isSpaced && styles.spacedBody}>
      {body.map((row, index) => (
        <View key={index} style={[styles.row, isSpaced && styles.spacedRow]}>
          {row.image ? <TesselImageComponent value={row.image} /> : null}
          {row.title ? (
            <View style={row.title.containerStyle?.flex !== 0 && styles.wide}>
              <ActiveText
                {...row.title.shimmerProps}
                richTextValue={row.title}
                variant={TypographyVariant.Body2}
                shimmerDisabled={row.title.shimmerDisabled}
              />
            </View>
          ) : null}
          {row.timer ? <TimerCountdown {...row.timer} /> : null}
        </View>
      ))}
    </View>
  ) : null;
}

const gap = tesselDimension.normalizeHorizontal(4);
const distance = tesselDimension.normalizeVertical(8);

const styles = StyleSheet.create({
  spacedBody: { marginTop: distance },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap,
    marginRight: gap,
  },
  spacedRow: { marginBottom: distance },
  wide: { flex: 1 },
});

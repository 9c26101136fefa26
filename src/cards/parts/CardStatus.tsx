import { StyleSheet, View } from 'react-native';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { RenderableComponent } from '@/network/wire/RenderableComponent';
import type { RichTextValue } from '@/network/wire/RichTextValue';
import { ActionArea } from './ActionArea';

type Status = RenderableComponent<RichTextValue>;

interface Props {
  status?: Status;
  subStatus?: Status;
  isRow: boolean;
}

/** One or two lines at the end of a card, in the colours of their values. */
export function CardStatus({ status, subStatus, isRow }: Props) {
  const { formatTextStylesForUI } = useStyles();
  if (!status && !subStatus) {
    return null;
  }
  return (
    <View style={[styles.block, isRow ? styles.top : styles.middle]}>
      {status ? (
        <ActionArea action={status.action}>
          <TesselRichTextView
            richTextValue={inTextColor(status.value)}
            variant={TypographyVariant.Heading6}
            weight={FontWeight.Medium}
            showClipboard={false}
          />
        </ActionArea>
      ) : null}
      {subStatus ? (
        <ActionArea action={subStatus.action} style={isRow && styles.wide}>
          <TesselRichTextView
            richTextValue={inTextColor(subStatus.value)}
            variant={TypographyVariant.Body2}
            weight={FontWeight.Medium}
            style={formatTextStylesForUI(inTextColor(subStatus.value)?.style)}
            icon={subStatus.value?.icon}
          />
        </ActionArea>
      ) : null}
    </View>
  );
}

/** `textColor` replaces the colour of the style, also when there is none. */
function inTextColor(value?: RichTextValue): RichTextValue | undefined {
  return value && { ...value, style: { ...value.style, color: value.textColor } };
}

const styles = StyleSheet.create({
  block: { alignItems: 'flex-end' },
  top: { alignSelf: 'flex-start' },
  middle: { alignItems: 'center' },
  wide: { minWidth: tesselDimension.normalizeHorizontal(60), alignItems: 'flex-end' },
});

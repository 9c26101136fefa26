/*
 * Draws the inside of an option: picture, title and subtitle. It returns a fragment, so the row
 * around it lays out the picture and the texts next to its own marks.
 */
import { StyleSheet, View } from 'react-native';
import { ImageComponentResolve } from '../image/ImageComponentResolve';
import { useStyles } from '../styles/useStyles';
import { RichTextView } from '../text/RichTextView';
import { TextView } from '../text/TextView';
import { useTheme } from '../theme/useTheme';
import { FontWeight } from '../tokens/FontWeight';
import { TypographyVariant } from '../tokens/TypographyVariant';
import { isOptionDisabled } from './isOptionDisabled';
import type { OptionProps } from './OptionProps';

interface Props extends OptionProps {
  variant: TypographyVariant;
}

/** An option's picture, and its title above its subtitle. */
export function OptionContent({ variant, ...props }: Props) {
  const { option, optionLabel, selected } = props;
  const { colors } = useTheme().theme;
  // In the title's style, later entries win. The record's `titleStyle` replaces the default grey,
  // and the grey of a disabled option comes last, so that no colour from the record can hide that
  // state.
  const { formatTextStylesForUI } = useStyles();
  return (
    <>
      {option.image ? (
        <View>
          <ImageComponentResolve value={option.image} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <TextView
          variant={variant}
          weight={selected ? FontWeight.Semi : FontWeight.Medium}
          style={[
            { color: colors.gray[800] },
            formatTextStylesForUI(option.titleStyle),
            isOptionDisabled(props) && { color: colors.gray[500] },
          ]}
        >
          {optionLabel ?? option.title}
        </TextView>
        {option.subtitle?.value ? (
          <RichTextView richTextValue={option.subtitle.value} variant={TypographyVariant.Caption} />
        ) : null}
      </View>
    </>
  );
}

/**
 * The texts take the width that is left, and shrink so that a long title doesn't push a mark after
 * them out of the row.
 */
const styles = StyleSheet.create({ texts: { flexShrink: 1, flexGrow: 1 } });

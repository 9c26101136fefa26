/*
 * Draws options as raised cards whose pictures stick out, one kind for a list and one for a grid.
 * Both put their card into an `OptionArea` and share the same end part, which holds the mark and
 * the icon of a disabled option. The pictures reach outside their cards through negative offsets,
 * and the margins of the areas keep room for them, so these numbers have to change together.
 */
import { StyleSheet, View } from 'react-native';
import type { ImageValue } from '@/network/wire/value';
import { windowWidth } from '@/platform/system/windowSize';
import { TesselImageComponent } from '../image/ImageComponent';
import { ImageComponentResolve } from '../image/ImageComponentResolve';
import { number } from '../styles/styleReaders';
import { useStyles } from '../styles/useStyles';
import { tesselColors } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';
import { TypographyVariant } from '../tokens/typography';
import { OptionArea, OptionMark, OptionTexts, type OptionProps } from './optionParts';

/** An option that is as wide as its list, with a picture that extends beyond its start. */
export function RichVerticalRadioButtonCard(props: OptionProps) {
  const { image } = props.option;
  // The picture is positioned absolutely and doesn't stretch the card, so the card's minimum
  // height and the texts' margin have to make room for it. A height of 120 gives a minimum of 128
  // and a margin of 100. Any other height gets a margin of 70, and a missing one or 0 a minimum of
  // 106.
  const pictureHeight = number((image as ImageValue | undefined)?.height);
  return (
    <OptionArea {...props} style={styles.wideArea}>
      <View
        style={[
          styles.card,
          styles.wideCard,
          { minHeight: pictureHeight ? pictureHeight + 8 : 106 },
          props.selected && styles.chosen,
        ]}
      >
        <View style={styles.pictureAtStart}>
          <ImageComponentResolve value={image} />
        </View>
        <View style={[styles.texts, { marginStart: pictureHeight === 120 ? 100 : 70 }]}>
          <OptionTexts
            {...props}
            variant={TypographyVariant.Heading6}
            subtitleVariant={TypographyVariant.Subtitle1}
          />
        </View>
        <CardEnd {...props} />
      </View>
    </OptionArea>
  );
}

interface GridCardProps extends OptionProps {
  /** The position of the option in the list. */
  index: number;
  /**
   * Without it, cards are 150 wide, and the margins are those of a single column.
   */
  columns?: number;
}

/** An option in a grid, with a picture that extends beyond its upper edge. */
export function RichHorizontalRadioButtonCard({ index, columns, ...props }: GridCardProps) {
  // The normalized part is taken off the window's width before it is divided. For two columns that
  // is 48 + 12 = 60: if normalizing left it at 60, a window of 360 would give cards of 150.
  const width = columns
    ? (windowWidth - normalizeHorizontal(48 + (columns - 1) * 12)) / columns
    : 150;
  // `index` has to count from 0. With two columns, options 1 and 3 end their rows and get no
  // margin at their end, while options 0 and 1 form the first row and get the margin above.
  return (
    <OptionArea
      {...props}
      style={[
        styles.gridArea,
        (index + 1) % (columns ?? 1) !== 0 && styles.apart,
        index < (columns ?? 1) && styles.belowCaption,
      ]}
    >
      <View style={[styles.card, styles.gridCard, { width }, props.selected && styles.chosen]}>
        <View style={styles.gridTop}>
          <View style={styles.pictureAbove}>
            <ImageComponentResolve value={props.option.image} />
          </View>
          <View style={styles.gridEnd}>
            <CardEnd {...props} />
          </View>
        </View>
        <OptionTexts
          {...props}
          variant={TypographyVariant.Heading6}
          subtitleVariant={TypographyVariant.Body1}
        />
      </View>
    </OptionArea>
  );
}

/** The mark of an option that can be chosen, and the icon that explains why another one can't. */
function CardEnd(props: OptionProps) {
  const { formatImageStylesForUI } = useStyles();
  const { disabled, disabledIcon, image } = props.option;
  // The mark depends on the option's own `disabled`, not on that of the whole field. The icon
  // depends only on whether the record has one.
  return (
    <>
      {disabled ? null : <OptionMark {...props} />}
      {disabledIcon ? (
        <TesselImageComponent
          value={disabledIcon}
          style={[styles.disabledIcon, formatImageStylesForUI(image?.style)]}
        />
      ) : null}
    </>
  );
}

/**
 * This has to stand above the styles, which call it while the module loads. The grid card calls it
 * only when it renders.
 */
const { normalizeHorizontal } = tesselDimension;

/**
 * The wide area's 94% and 6% fill the list's width, and the picture reaches 20 into that margin.
 * In the grid, a picture rises 30 above its card, and the 38 above the first row and below each
 * area leave 8 free.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: 12,
    backgroundColor: tesselColors.white,
    elevation: 1,
    shadowColor: tesselColors.black,
    shadowOpacity: 0.1,
    shadowOffset: { width: 0, height: 4 },
    shadowRadius: 6,
  },
  chosen: { backgroundColor: tesselColors.primary_shades[100] },
  wideArea: { width: '94%', marginStart: '6%', marginTop: 8, marginBottom: 24 },
  wideCard: { flexDirection: 'row', alignItems: 'center', paddingVertical: 8, paddingEnd: 16 },
  pictureAtStart: {
    position: 'absolute',
    start: -20,
    top: 0,
    bottom: 0,
    justifyContent: 'center',
  },
  texts: { flexShrink: 1, flexGrow: 1, paddingEnd: 8 },
  // The option grows to the height of the highest one in its row.
  gridArea: { flexGrow: 1, paddingBottom: 12, marginBottom: 38, alignSelf: 'flex-start' },
  apart: { marginEnd: 16 },
  // Leaves room for the pictures of the first row, which extend beyond its upper edge.
  belowCaption: { marginTop: 38 },
  gridCard: { flexGrow: 1, minHeight: 168, paddingHorizontal: 12, paddingBottom: 12 },
  gridTop: { minHeight: 24, marginBottom: 38 },
  pictureAbove: { marginTop: -30, alignSelf: 'flex-start' },
  gridEnd: { position: 'absolute', end: 0, top: 12 },
  disabledIcon: {
    borderWidth: 1,
    borderRadius: normalizeHorizontal(20),
    borderColor: tesselColors.gray[300],
  },
});

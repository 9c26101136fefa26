import { Pressable, StyleSheet, View } from 'react-native';
import type { DropdownOption } from '@/network/wire/form';
import type { TagValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { avatarStyles } from '../avatar/avatar';
import { TesselButton } from '../button/TesselButton';
import { CheckboxGreen } from '../icons/Icon';
import { TesselImageComponent } from '../image/ImageComponent';
import { ImageComponentResolve } from '../image/ImageComponentResolve';
import { useStyles } from '../styles/useStyles';
import { RichTextView } from '../text/RichTextView';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { ChoiceAreaAround } from './ChoiceArea';
import {
  choiceProps,
  isOptionDisabled,
  OptionArea,
  OptionMark,
  OptionTexts,
  OptionTitle,
  type OptionProps,
} from './optionParts';

interface RadioButtonCardProps extends OptionProps {
  /** The card can be pressed over its full width, and has its mark at the end. */
  fullWidthPress?: boolean;
  /** The card is in a row with others. */
  isRowAligned?: boolean;
}

/** One option of a field that shows all its options. */
export function RadioButtonCard({
  fullWidthPress = false,
  isRowAligned = false,
  ...props
}: RadioButtonCardProps) {
  const { option, optionLabel } = props;
  const { title = '', subtitle, tagValue } = option;
  const content = (
    <>
      {fullWidthPress ? null : <CardMark {...props} />}
      <OptionPicture value={option.image} />
      <View style={styles.texts}>
        <OptionTitle {...props} variant={TypographyVariant.Body2} />
        <OptionDetails {...props} />
      </View>
      {/* Without its mark, a disabled option has more room to explain why it is disabled. */}
      {fullWidthPress && (!option.disabled || option.disabledIcon || props.selected) ? (
        <CardMark {...props} />
      ) : null}
    </>
  );
  const style = [styles.row, styles.cardRow, fullWidthPress && styles.filling];
  return (
    <View style={[styles.card, isRowAligned && styles.cardInRow]}>
      {subtitle?.action || tagValue?.tooltipText ? (
        <ChoiceAreaAround
          {...choiceProps(props)}
          aria-label={[optionLabel ?? title, subtitle?.value?.text, tagValue?.text]
            .filter(Boolean)
            .join(', ')}
          style={style}
        >
          {content}
        </ChoiceAreaAround>
      ) : (
        <OptionArea {...props} style={style}>
          {content}
        </OptionArea>
      )}
    </View>
  );
}

function CardMark(props: OptionProps) {
  const { disabledIcon } = props.option;
  return disabledIcon && isOptionDisabled(props) ? (
    <TesselImageComponent value={disabledIcon} />
  ) : (
    <OptionMark {...props} />
  );
}

/** The subtitle, which may have an action of its own, and the option's tag. */
function OptionDetails({ option: { subtitle, tagValue }, onAction }: OptionProps) {
  const { value, action } = subtitle ?? {};
  const text = value ? (
    <RichTextView richTextValue={value} variant={TypographyVariant.Caption} />
  ) : null;
  return text || tagValue ? (
    <View style={styles.details}>
      {text && action ? (
        <Pressable
          role="button"
          hitSlop={subtitleHitSlop}
          style={styles.subtitle}
          onPress={() => onAction?.(action)}
        >
          {text}
        </Pressable>
      ) : (
        text && <View style={styles.subtitle}>{text}</View>
      )}
      {tagValue ? <OptionTag value={tagValue} /> : null}
    </View>
  ) : null;
}

/** One line of the list that a field without a frame opens. The chosen option has a tick. */
export function FlatDropDownOption(props: OptionProps) {
  return (
    <OptionArea {...props} style={[styles.row, styles.line]}>
      <OptionPicture value={props.option.image} />
      <View style={styles.texts}>
        <OptionTexts
          {...props}
          variant={TypographyVariant.Heading6}
          subtitleVariant={TypographyVariant.Caption}
        />
      </View>
      {props.selected ? <CheckboxGreen width={24} height={24} /> : null}
    </OptionArea>
  );
}

/**
 * The picture of an option, which is in a box if its record names a shape. Screen readers skip the
 * picture, because the title next to it says the same.
 */
function OptionPicture({ value }: { value: DropdownOption['image'] }) {
  const { formatViewStylesForUI } = useStyles();
  const boxes = ownEntry(avatarStyles, value?.containerViewType ?? '');
  return value ? (
    <View
      aria-hidden
      style={boxes && [styles.boxed, boxes.MEDIUM, formatViewStylesForUI(value.style)]}
    >
      <ImageComponentResolve value={value} />
    </View>
  ) : null;
}

/** Says why an option is special or disabled. Its button opens a tooltip that explains more. */
function OptionTag({ value }: { value: TagValue }) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  const { text, textColor, backgroundColor, textStyle, containerStyle } = value;
  return (
    <View style={[styles.tag, formatViewStylesForUI(containerStyle)]}>
      {text ? (
        <TextView
          variant={TypographyVariant.Caption}
          weight={FontWeight.Medium}
          style={[
            styles.tagText,
            textColor ? { color: textColor } : undefined,
            backgroundColor ? { backgroundColor } : undefined,
            formatTextStylesForUI(textStyle),
          ]}
        >
          {text}
        </TextView>
      ) : null}
      {value.tooltipText ? (
        <TesselButton value={value.actionButton?.value} tooltipText={value.tooltipText} />
      ) : null}
    </View>
  );
}

/** Nothing is added at the top, because a press on the title above has to choose the option. */
const subtitleHitSlop = { top: 0, bottom: 12, left: 12, right: 12 };

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  cardInRow: { flexShrink: 1, marginRight: 16 },
  cardRow: { flexShrink: 1 },
  filling: { flexGrow: 1 },
  line: {
    minHeight: 56,
    borderBottomWidth: 1,
    borderBottomColor: tesselPalette.color_gray_200,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingVertical: 8 },
  texts: { flexShrink: 1, flexGrow: 1 },
  boxed: { alignItems: 'center', justifyContent: 'center' },
  // This is the height of a tag's button, so that rows without such a button are equally high.
  details: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 8,
    minHeight: 24,
  },
  subtitle: { flexShrink: 1 },
  tag: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  tagText: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    color: tesselPalette.color_gray_500,
    backgroundColor: tesselPalette.color_gray_50,
  },
});

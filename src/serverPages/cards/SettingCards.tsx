/*
 * Draws two kinds of settings card: one with a switch, and one that shows whether a permission has
 * been granted. The position of the switch is held by `useToggle`; the switch draws that position
 * and reports presses, so a flip travels up to the hook and comes back as a new value. The
 * permission card keeps no state and builds its texts and tag from the record alone. Both get
 * their props from the mapping functions in `cardViews`, so a change there changes the types here.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors, tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { RichTextValue, TagValue } from '@/network/wire/value';
import { textOf } from '@/platform/json';
import { avatarBox } from './AvatarView';
import type { propsByViewType } from './cardViews';
import { PrimitiveCardView } from './PrimitiveCardView';
import { useToggle } from './useToggle';

/**
 * The import of `cardViews` is for types alone and disappears when the code is built, so this
 * module does not load it at run time.
 */
type ToggleCardProps = ReturnType<typeof propsByViewType.TOGGLE_CARD>;
type PermissionCardProps = ReturnType<typeof propsByViewType.PERMISSION_CARD>;

/** A setting that the user switches on and off. */
export function ToggleCardView({ toggleButton, ...card }: ToggleCardProps) {
  // The hook runs even if the card has no toggle button, because React needs the same hooks in the
  // same order on each render. The switch itself is left out in that case.
  const { isOn, flip } = useToggle(toggleButton);
  return (
    <View style={styles.ends}>
      <PrimitiveCardView
        icon={card.icon}
        iconSize={card.iconSize}
        iconBackgroundColor={card.iconBackgroundColor}
        superTitle={card.superTitle}
        title={card.title}
        description={card.description}
        tagValue={card.tagValue}
        style={card.style}
      />
      {toggleButton ? (
        <CustomSwitch
          value={isOn}
          disabled={Boolean(toggleButton.selectedContentValue?.value?.disabled)}
          label={textOf(card.title?.value?.text) || textOf(card.superTitle?.text)}
          onToggle={flip}
        />
      ) : null}
    </View>
  );
}

interface SwitchProps {
  value: boolean;
  disabled: boolean;
  /** Tells users of screen readers what the switch is for. */
  label?: string;
  /**
   * Carries no new position. The owner works it out and passes it back as `value`; until then the
   * switch stays where it is.
   */
  onToggle: () => void;
}

/** A switch with a handle that slides to one end of its track or to the other. */
export function CustomSwitch({ value, disabled, label, onToggle }: SwitchProps) {
  // The distance fits the fixed sizes in `styles`. The track is 60 wide from its padding, and the
  // handle is 20 wide and starts 4 from the left. It covers 4 to 24 when off and 34 to 54 when on.
  const place = value ? 30 : 0;
  // Created once, at the first position, so a switch that starts on is drawn there without sliding
  // in. Later renders must reuse this value, or the handle would jump.
  const [translateX] = useState(() => new Animated.Value(place));
  // Runs when the position changes. A new animation on the same value stops the one before it, so
  // after a quick second flip the handle turns round from where it is.
  useEffect(() => {
    // The slide moves a transform and not `left`, because the native driver cannot animate layout
    // properties.
    const slide = { toValue: place, duration: 300, useNativeDriver: nativeDriver };
    Animated.timing(translateX, slide).start();
  }, [translateX, place]);

  return (
    <ChoiceArea
      role="switch"
      isChecked={value}
      aria-label={label}
      disabled={disabled}
      hitSlop={8}
      onPress={onToggle}
      style={({ pressed }) => [styles.track, value && styles.trackOn, pressed && styles.pressed]}
    >
      <Animated.View style={[styles.handle, { transform: [{ translateX }] }]} />
    </ChoiceArea>
  );
}

/** A permission that the app asks for, and whether the user has granted it. */
export function PermissionCardView({ icon, superTitle, title, ...card }: PermissionCardProps) {
  const { formatImageStylesForUI, formatViewStylesForUI } = useStyles();
  // Only the exact word "column" counts. With any other direction, or none, the title gets a small
  // top margin.
  const isBelowIcon = card.style?.flexDirection === 'column';
  return (
    <View style={[styles.permission, formatViewStylesForUI(card.style)]}>
      {icon ? (
        <View style={[styles.icon, { backgroundColor: card.iconBackgroundColor }]}>
          <ImageComponentResolve value={icon} style={formatImageStylesForUI(icon.style)} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <PlainText
          value={superTitle}
          variant={TypographyVariant.Heading5}
          weight={FontWeight.Bold}
        />
        <View style={[styles.title, !isBelowIcon && styles.lower]}>
          <PlainText
            value={title?.value}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Medium}
          />
          {card.tagValue ? (
            <StatusTag value={card.tagValue} isGranted={card.isPermissionGranted} />
          ) : null}
        </View>
        <PlainText value={card.description?.value} variant={TypographyVariant.Body1} />
      </View>
    </View>
  );
}

interface PlainTextProps {
  value?: RichTextValue;
  variant: TypographyVariant;
  weight?: FontWeight;
}

/**
 * A missing or empty text gives null and not an empty line, so the gap between the texts is not
 * spent on it. The record's style comes last and can override the shrinking.
 */
function PlainText({ value, ...look }: PlainTextProps) {
  const { formatTextStylesForUI } = useStyles();
  return value?.text ? (
    <TextView {...look} style={[styles.shrinking, formatTextStylesForUI(value.style)]}>
      {value.text}
    </TextView>
  ) : null;
}

function StatusTag({ value, isGranted }: { value: TagValue; isGranted?: boolean }) {
  // Once granted, the colours of the record are ignored in favour of the success colours.
  // Otherwise each colour falls back to gray by itself, also if it is an empty string.
  const look = isGranted
    ? { fill: tesselPalette.color_success_100, color: tesselPalette.color_success_600 }
    : {
        fill: value.backgroundColor || tesselColors.gray[50],
        color: value.textColor || tesselColors.gray[500],
      };
  // The box is drawn even without a text. With the text "Needed" it reads "Needed" before the
  // grant and "Done" after it.
  return (
    <View style={[styles.tag, { backgroundColor: look.fill }]}>
      {value.text ? (
        <TextView
          variant={TypographyVariant.Caption}
          weight={FontWeight.Medium}
          style={{ color: look.color }}
        >
          {isGranted ? 'Done' : value.text}
        </TextView>
      ) : null}
    </View>
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * The track and the handle have fixed sizes, while most gaps here are scaled to the window. They
 * have to stay fixed as long as the slide distance in `CustomSwitch` is a plain number.
 */
const styles = StyleSheet.create({
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: normalizeHorizontal(12) },
  track: {
    alignSelf: 'center',
    paddingVertical: 14,
    paddingHorizontal: 30,
    borderRadius: 20,
    backgroundColor: tesselColors.gray[300],
  },
  trackOn: { backgroundColor: tesselColors.success[500] },
  pressed: { opacity: 0.7 },
  handle: {
    position: 'absolute',
    top: 4,
    left: 4,
    width: 20,
    height: 20,
    borderRadius: 15,
    backgroundColor: tesselColors.white,
  },
  permission: { gap: normalizeVertical(16), paddingVertical: normalizeVertical(12) },
  icon: { ...avatarBox('SQUARE', 'MEDIUM'), alignItems: 'center', justifyContent: 'center' },
  // The texts have to shrink if an icon beside them leaves less room.
  texts: { width: '85%', flexShrink: 1, gap: normalizeVertical(8) },
  title: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: normalizeVertical(4),
  },
  lower: { marginTop: normalizeVertical(4) },
  shrinking: { flexShrink: 1 },
  tag: {
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: normalizeHorizontal(8),
    paddingVertical: normalizeVertical(4),
    borderRadius: normalizeHorizontal(4),
  },
});

import { useEffect, useState } from 'react';
import {
  Animated,
  Pressable,
  StyleSheet,
  View,
  type StyleProp,
  type TextStyle,
} from 'react-native';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { Icon } from '@/designsystem/icons/Icon';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { useTheme } from '@/designsystem/tokens/theme';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type {
  ButtonValue,
  HeaderValue,
  RenderableComponent,
  RichTextValue,
} from '@/network/wire/value';
import { useTapAction } from '@/serverPages/actions/useTapAction';
import { ActiveText } from '@/serverPages/cards/CardText';
import { TagView } from './TagView';

interface Props {
  value: HeaderValue;
  /** This and `subTextStyle` take precedence over the server's styles. */
  titleStyle?: StyleProp<TextStyle>;
  subTextStyle?: StyleProp<TextStyle>;
  /** Despite its name, this is true while the body is shown. The chevron then points up. */
  isCollapsed?: boolean;
  /** Called when the user presses a collapsible header. */
  onPress?: () => void;
}

/** The title of a page or widget, which may have a subtitle, a tag, a chevron and a button. */
export function Header({ value, titleStyle, subTextStyle, isCollapsed, onPress }: Props) {
  const { titleValue, subTitleValue, tagValue, collapsible, actionButton } = value;
  const title = titleValue ? (
    <HeaderTitle value={titleValue} style={titleStyle} isBesideTag={Boolean(tagValue)} />
  ) : null;
  const row = [styles.row, drawableStyle(value.style)];
  const content = (
    <>
      <View style={tagValue ? styles.wideTexts : styles.shrinking}>
        {tagValue ? (
          <View style={styles.titleAndTag}>
            {title}
            <TagView {...tagValue} />
          </View>
        ) : (
          title
        )}
        {subTitleValue ? <HeaderSubtitle value={subTitleValue} style={subTextStyle} /> : null}
      </View>
      {collapsible ? <HeaderChevron isUp={isCollapsed === true} /> : null}
      {actionButton ? <HeaderButton {...actionButton} /> : null}
    </>
  );
  // Even a disabled `Pressable` would keep presses from the area around the header.
  return collapsible ? (
    <Pressable role="button" aria-expanded={isCollapsed} onPress={() => onPress?.()} style={row}>
      {content}
    </Pressable>
  ) : (
    <View style={row}>{content}</View>
  );
}

interface HeaderTitleProps {
  value: NonNullable<HeaderValue['titleValue']>;
  style?: StyleProp<TextStyle>;
  /** Cuts the title to one line, to leave room for the tag. */
  isBesideTag: boolean;
}

function HeaderTitle({ value, style, isBesideTag }: HeaderTitleProps) {
  const { theme } = useTheme();
  const { formatTextStylesForUI } = useStyles();
  return (
    <View style={isBesideTag && styles.shrinking}>
      <TesselRichTextView
        {...value.shimmerProps}
        shimmerDisabled={value.shimmerDisabled}
        richTextValue={{ text: value.text }}
        variant={TypographyVariant.Heading3}
        weight={FontWeight.Bold}
        numberOfLines={isBesideTag ? 1 : undefined}
        icon={value.image}
        style={[
          { color: theme.colors.secondary },
          formatTextStylesForUI(value.style),
          style,
          isBesideTag && styles.shrinking,
        ]}
      />
    </View>
  );
}

interface HeaderSubtitleProps {
  value: RichTextValue;
  style?: StyleProp<TextStyle>;
}

function HeaderSubtitle({ value, style }: HeaderSubtitleProps) {
  const { theme } = useTheme();
  const { formatTextStylesForUI } = useStyles();
  return (
    <ActiveText
      {...value.shimmerProps}
      shimmerDisabled={value.shimmerDisabled}
      // With the whole server style in here, it would take precedence over the caller's style.
      richTextValue={{ ...value, style: value.style && { textAlign: value.style.textAlign } }}
      variant={TypographyVariant.Body1}
      weight={FontWeight.Regular}
      numberOfLines={value.numberOfLines}
      style={[{ color: theme.colors.gray[700] }, formatTextStylesForUI(value.style), style]}
    />
  );
}

/** Points down at first, and turns around when `isUp` changes. */
function HeaderChevron({ isUp }: { isUp: boolean }) {
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const turn = Animated.timing(progress, {
      toValue: isUp ? 1 : 0,
      duration: 200,
      useNativeDriver: nativeDriver,
    });
    turn.start();
    return () => turn.stop();
  }, [progress, isUp]);

  const rotate = progress.interpolate({ inputRange: [0, 1], outputRange: ['180deg', '0deg'] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <Icon name="ChevronUp" width={24} height={24} />
    </Animated.View>
  );
}

function HeaderButton({ value, action }: RenderableComponent<ButtonValue>) {
  const tap = useTapAction();
  return (
    // This keeps presses on the button from the header, even if the button is disabled.
    <View onStartShouldSetResponder={() => true}>
      <TesselButton value={value} onClick={() => tap(action)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  wideTexts: { flex: 1 },
  titleAndTag: { flexDirection: 'row', alignItems: 'center' },
  shrinking: { flexShrink: 1 },
});

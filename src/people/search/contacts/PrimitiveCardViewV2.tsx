import {
  Pressable,
  StyleSheet,
  Text,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { whenTouched } from '@/designsystem/layout/whenTouched';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { ButtonValue, RenderableComponent, RichTextValue } from '@/network/wire/value';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { avatarBox } from '@/serverPages/cards/AvatarView';
import { CardBody } from '@/serverPages/cards/CardBody';
import { CardLetter } from '@/serverPages/cards/PrimitiveCardView';
import type { ContactCard } from './contactCards';

interface Props {
  data: ContactCard;
  /** The typed text. It is highlighted in the name and in the number. */
  highlightTextInTitleOrDesc?: string;
  /** Describes the contact to users of screen readers. */
  label?: string;
  /** Called when a finger touches the card. */
  onTouch?: () => void;
  onPress: (event?: GestureResponderEvent) => void;
  /** Whether a press on the button is meant for this contact. */
  isPressMeant?: (event?: GestureResponderEvent) => boolean;
}

/**
 * One contact in a list. Lists reuse their rows for other contacts, so this view must not keep any
 * state that belongs to the contact.
 */
export function PrimitiveCardViewV2({ data, isPressMeant, onTouch, ...area }: Props) {
  const { title, description, next, style } = data;
  const { formatViewStylesForUI } = useStyles();
  const touch = whenTouched(() => onTouch?.());
  const ownStyle = style && formatViewStylesForUI(style);
  // VoiceOver can't find a button inside another one, so the button is beside the pressable area.
  return next?.value ? (
    <View {...touch} style={[styles.row, ownStyle]}>
      <TouchArea {...area} data={data} style={styles.filling} />
      <NextButton
        // Without the key, a reused row would show the loader of one contact for another.
        key={`${title?.value?.text} ${description?.value?.text}`}
        next={next}
        isPressMeant={isPressMeant}
      />
    </View>
  ) : (
    <TouchArea {...area} {...touch} data={data} style={ownStyle} />
  );
}

interface TouchAreaProps extends Pick<Props, 'data' | 'highlightTextInTitleOrDesc' | 'label'> {
  onPress: Props['onPress'];
  style: StyleProp<ViewStyle>;
}

function TouchArea({
  data,
  highlightTextInTitleOrDesc: query,
  label,
  style,
  ...presses
}: TouchAreaProps) {
  const { icon, avatar, title, description, body } = data;
  return (
    <Pressable {...presses} role="button" aria-label={label} style={[styles.card, style]}>
      {icon ? <Photo data={data} /> : <CardLetter card={data} image={avatar?.image} />}
      <View style={styles.texts}>
        <Line value={title?.value} query={query} style={styles.name} />
        <Line value={description?.value} query={query} style={styles.number} />
        {body ? <CardBody rows={body} /> : null}
      </View>
    </Pressable>
  );
}

function Photo({ data: { icon, iconSize, iconBackgroundColor } }: { data: ContactCard }) {
  return (
    <View
      style={[
        avatarBox(icon?.containerViewType, iconSize),
        styles.photo,
        { backgroundColor: iconBackgroundColor, borderColor: icon?.style?.borderColor },
      ]}
    >
      <TesselImageComponent value={icon} resizeMode={icon?.resizeMode ?? 'contain'} />
    </View>
  );
}

interface LineProps {
  value?: RichTextValue;
  query?: string;
  style: StyleProp<TextStyle>;
}

function Line({ value, query, style }: LineProps) {
  const { formatTextStylesForUI } = useStyles();
  return value?.text ? (
    <Text
      allowFontScaling={false}
      numberOfLines={value.noOfLines}
      style={value.style ? [style, formatTextStylesForUI(value.style)] : style}
    >
      <HighlightedText text={value.text} searchQuery={query} />
    </Text>
  ) : null;
}

interface HighlightedTextProps {
  text: string;
  searchQuery?: string;
  highlightStyle?: StyleProp<TextStyle>;
}

/** Highlights the typed text at the first place where `text` contains it. */
export function HighlightedText({
  text,
  searchQuery = '',
  highlightStyle = styles.highlight,
}: HighlightedTextProps) {
  const place = placeOfQuery(text, searchQuery);
  return place ? (
    <>
      {text.slice(0, place.start)}
      <Text style={highlightStyle}>{text.slice(place.start, place.end)}</Text>
      {text.slice(place.end)}
    </>
  ) : (
    text
  );
}

/** Finds the first place where a text contains the typed one. Capitals don't matter. */
function placeOfQuery(text: string, query: string) {
  const wanted = query.trim().toLowerCase();
  const start = wanted ? text.toLowerCase().indexOf(wanted) : -1;
  return start < 0
    ? undefined
    : { start: indexIn(text, start), end: indexIn(text, start + wanted.length) };
}

/**
 * Converts an index in the lower-case text to an index in the text itself. The lower-case text may
 * be longer, for example because "İ" becomes two characters.
 */
function indexIn(text: string, lowerCaseIndex: number): number {
  let index = 0;
  for (let length = 0; length < lowerCaseIndex; index += 1) {
    length += text.charAt(index).toLowerCase().length;
  }
  return index;
}

interface NextButtonProps extends Pick<Props, 'isPressMeant'> {
  next: RenderableComponent<ButtonValue>;
}

function NextButton({ next: { value, action }, isPressMeant = () => true }: NextButtonProps) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  return (
    <TesselButton
      value={value}
      isLoading={actionHandler.actionState.isLoading}
      onClick={(event) => isPressMeant(event) && tap(action)}
    />
  );
}

const { normalizeHorizontal } = tesselDimension;
const { fontFamily, fontWeight } = tesselTypoGraphy.body1.bold;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  filling: { flex: 1 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 8,
    paddingVertical: 10,
  },
  photo: { padding: 0, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 4, justifyContent: 'center' },
  name: {
    ...tesselTypoGraphy.body1.medium,
    fontSize: normalizeHorizontal(16),
    // This is the alignment on phones. A browser would choose it by the script of the name.
    textAlign: 'left',
    color: tesselPalette.color_gray_800,
  },
  number: {
    ...tesselTypoGraphy.body1.regular,
    fontSize: normalizeHorizontal(14),
    color: tesselPalette.color_gray_600,
  },
  highlight: { fontFamily, fontWeight, color: tesselPalette.color_blue_600 },
});

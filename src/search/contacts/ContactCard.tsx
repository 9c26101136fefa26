import {
  StyleSheet,
  Text,
  View,
  type GestureResponderEvent,
  type StyleProp,
  type TextStyle,
} from 'react-native';
import { useActionHandler } from '@/actions/useActionHandler';
import { useSingleTap } from '@/actions/useTapAction';
import { avatarBox } from '@/cards/AvatarView';
import { CardBody } from '@/cards/CardBody';
import { CardLetter } from '@/cards/PrimitiveCardView';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { ButtonValue, RenderableComponent, RichTextValue } from '@/network/wire/value';
import type { ContactCard } from './contactCards';

interface Props {
  data: ContactCard;
  /** What was typed: where it stands in the name or number it is blue. */
  highlightTextInTitleOrDesc?: string;
  /** Whether a press on the button is meant for this contact. */
  isPressMeant?: (event?: GestureResponderEvent) => boolean;
}

/** One contact in a list. Lists reuse their rows, so it keeps nothing of the contact. */
export function PrimitiveCardViewV2({ data, highlightTextInTitleOrDesc, isPressMeant }: Props) {
  const { title, description, body, next, style } = data;
  const { formatViewStylesForUI } = useStyles();
  const [name, number] = [title?.value, description?.value];
  return (
    <View style={[styles.card, formatViewStylesForUI(style)]}>
      {data.icon ? <Photo data={data} /> : <CardLetter card={data} image={data.avatar?.image} />}
      <View style={styles.texts}>
        <Line value={name} query={highlightTextInTitleOrDesc} style={styles.name} />
        <Line value={number} query={highlightTextInTitleOrDesc} style={styles.number} />
        {body ? <CardBody rows={body} /> : null}
      </View>
      {next?.value ? (
        // How a call fares is told at the contact for whom it was made.
        <NextButton key={`${name?.text} ${number?.text}`} next={next} isPressMeant={isPressMeant} />
      ) : null}
    </View>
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

/** Marks what was typed at the first place where the text has it. */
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

/** Where a text first has what was typed, in either case of letters. */
function placeOfQuery(text: string, query: string) {
  const wanted = query.trim().toLowerCase();
  const start = wanted ? text.toLowerCase().indexOf(wanted) : -1;
  return start < 0
    ? undefined
    : { start: indexIn(text, start), end: indexIn(text, start + wanted.length) };
}

/** A place in the text by that in lower case, which may be longer: "İ" becomes two characters. */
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
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    width: '100%',
    borderRadius: 8,
    paddingVertical: 10,
  },
  photo: { padding: 0, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 4, justifyContent: 'center' },
  name: {
    ...tesselTypoGraphy.body1.medium,
    fontSize: normalizeHorizontal(16),
    color: tesselPalette.color_gray_800,
  },
  number: {
    ...tesselTypoGraphy.body1.regular,
    fontSize: normalizeHorizontal(14),
    color: tesselPalette.color_gray_600,
  },
  highlight: { fontFamily, fontWeight, color: tesselPalette.color_blue_600 },
});

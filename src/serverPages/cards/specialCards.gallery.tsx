/*
 * Turns a table of sample card records into gallery entries, so that card views can be looked at
 * without a server. Small helpers build the texts, and constants shared between the samples hold
 * the icon, tag and button. From each sample come three entries: the record as it stands, a copy
 * with longer texts, and a copy cut down to its titles. Each of them is drawn through
 * `ValueMapper` inside a bordered frame.
 */
import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { ActionTypes } from '@/network/wire/actionTypes';
import type { ImageValue, RichTextValue, TagValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import type { AnyCard } from './cardViews';
import { ValueMapper } from './ValueMapper';

/**
 * Wraps the content in `value`, as titles and descriptions need it. `look` is spread last, so a
 * `text` in it would replace `content`.
 */
const text = (content: string, look?: RichTextValue) => ({ value: { text: content, ...look } });
const dark = (content: string) => text(content, { textColor: '#1D2939' });
/**
 * Unlike `text`, this returns the bare value without a `value` wrapper, which is the form that
 * super titles and the rows of a body take.
 */
const small = (content: string): RichTextValue => ({
  text: content,
  style: { fontSize: 14, lineHeight: 20 },
});

const icon: ImageValue = {
  type: 'ImageValue',
  source: staticImage('banks/hdfc.webp'),
  width: 24,
  height: 24,
  style: { marginRight: 8 },
};
const action = {
  type: ActionTypes.CLIENT_COPY_TO_CLIPBOARD,
  params: { clipboardText: 'asha@upi' },
};
/**
 * `as const` keeps strings such as 'SOLID' as literal types. Without it they would widen to
 * `string`.
 */
const next = {
  value: { buttonViewType: 'SOLID', title: 'Go', buttonSize: 'SMALL' },
  action,
} as const;
const tagValue: TagValue = { text: 'New', textColor: '#027A48', backgroundColor: '#ECFDF3' };
const explainedTag: TagValue = {
  ...tagValue,
  tooltipText: 'Since today',
  actionButton: { value: { title: 'Why?', buttonViewType: 'TOOLTIP' } },
};
const texts = { title: dark('Asha Rao'), description: text('asha@upi') };
/**
 * Makes the value bold and leaves the key plain. For 'Amount: ' and '₹500' the range starts at 8
 * and ends at 12, one past the last character.
 */
const ranged = (key: string, value: string): RichTextValue => ({
  ...small(key + value),
  styles: [{ startIndex: key.length, endIndex: key.length + value.length, fontWeight: 'bold' }],
});

/**
 * The keys become the names of the entries. `...texts` comes first in a sample, so that a later
 * `title` can replace the shared one, as in 'Title that shrinks'. The timer's end is fixed once,
 * when the module loads: 3725000 ms later, which is 1 hour, 2 minutes and 5 seconds.
 */
const cards: Record<string, AnyCard> = {
  'Key and value': {
    ...texts,
    cardType: 'KEY_VALUE_V2',
    icon,
    orientation: 'LANDSCAPE',
    statusText: text('Pending', { textColor: '#B54708', style: { fontSize: 14 } }),
    body: [
      { title: ranged('Amount: ', '₹500') },
      { title: ranged('Ends in ', 'an hour'), timer: { endTime: Date.now() + 3725000 } },
    ],
    buttons: [next, next],
    actionButtons: [next],
    footerCTA: { value: { title: { text: 'Ask again' } }, action },
  },
  'Key and value in a column': {
    ...texts,
    cardType: 'KEY_VALUE_V2',
    avatar: {},
    statusText: text('Pending', { textColor: '#B54708', style: { fontSize: 14 } }),
    body: [{ title: ranged('Amount: ', '₹500') }],
  },
  'Title that shrinks': {
    ...texts,
    cardType: 'SCALABLE_TITLE',
    title: text('Offers!', { style: { fontSize: 32, lineHeight: 40 } }),
    backgroundImage: { source: staticImage('upi_accounts/base_credit_card.png'), height: 120 },
  },
  Announcement: { ...texts, cardType: 'ANNOUNCEMENT', icon, next },
  Winner: {
    ...texts,
    cardType: 'WINNER_LIST',
    icon,
    superTitle: small('₹1,000'),
    tagValue: explainedTag,
  },
  'Title and tag': {
    ...texts,
    viewType: 'TITLE_TAG_VALUE',
    icon,
    superTitle: small('Kavora Bank'),
    tagValue: { ...explainedTag, style: { backgroundColor: '#ECFDF3' } },
    next,
  },
  'Mini card': { viewType: 'GRID_MINI_CARD', title: dark('Fuel'), icon },
  'Vertical card': {
    cardType: 'VERTICAL_GRID_CARD',
    renderableAvatar: { value: { charToShow: 'Asha Rao' }, action },
    title: text('Asha Rao', { noOfLines: 1 }),
  },
  'Vertical card with a button': {
    ...texts,
    cardType: 'VERTICAL_GRID_CARD_V2',
    icon,
    superTitle: small('Bills'),
    tagValue,
    next,
  },
  'Horizontal card': {
    cardType: 'HORIZONTAL_ACTION_CARD',
    icon,
    title: texts.title,
    superTitle: small('Gold savings'),
    body: [
      { title: small('₹1,240'), subTitle: small('Saved') },
      { title: small('0.2 g'), subTitle: small('Gold') },
    ],
    tagValue,
    next,
  },
  Switch: {
    ...texts,
    viewType: 'TOGGLE_CARD',
    icon,
    tagValue,
    toggleButton: { selected: { fallbackValue: true } },
  },
  'Switch that is disabled': {
    ...texts,
    viewType: 'TOGGLE_CARD',
    toggleButton: { selectedContentValue: { value: { disabled: true } } },
  },
  Permission: {
    ...texts,
    viewType: 'PERMISSION_CARD',
    icon,
    tagValue: { text: 'Needed' },
    style: { flexDirection: 'row' },
  },
  'Permission that is granted': {
    ...texts,
    viewType: 'PERMISSION_CARD',
    tagValue: { text: 'Needed' },
    isPermissionGranted: true,
  },
};

/** The same card with a longer text in each of its texts and buttons. */
function withLongTexts(card: AnyCard): AnyCard {
  // The round trip through JSON gives a deep copy, so the constants that the samples share stay as
  // they are. A sample may therefore hold only what JSON can carry. The `typeof` check leaves a
  // `title` that is an object alone, because the `text` inside it has already been changed. Styled
  // ranges keep their indexes, so the added words lie outside them.
  return JSON.parse(JSON.stringify(card), (key, value: unknown) =>
    (key === 'text' || key === 'title') && typeof value === 'string'
      ? `${value}, which goes on for longer than there is room on one line`
      : value,
  ) as AnyCard;
}

/**
 * Keeps the kind of the card next to its titles, because the mapper needs it to pick the same view
 * as for the full card.
 */
const withTitlesAlone = ({ cardType, viewType, superTitle, title }: AnyCard): AnyCard => ({
  cardType,
  viewType,
  superTitle,
  title,
});

const entry = (name: string, card: AnyCard): GalleryEntry => ({
  name,
  // `styles` is declared further down, so `draw` must not be called before the whole module has
  // run. A `type` in the card would win over 'RichCard', as the card is spread after it.
  draw: () => <View style={styles.frame}>{ValueMapper({ type: 'RichCard', ...card })}</View>,
});

/**
 * Only the entry with the unchanged card carries its `record`. The suffixes keep the names of the
 * three entries apart.
 */
export const gallery: GalleryEntry[] = Object.entries(cards).flatMap(([name, card]) => [
  { ...entry(name, card), record: card },
  entry(`${name}: long texts`, withLongTexts(card)),
  entry(`${name}: fields missing`, withTitlesAlone(card)),
]);

const styles = StyleSheet.create({
  // The border shows where a card ends. The margin leaves room for a tag on its upper edge.
  frame: { marginTop: 12, borderWidth: 1, borderColor: '#EAECF0' },
});

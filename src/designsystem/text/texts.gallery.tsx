/*
 * Lists sample texts for the gallery, each with a name and a function that draws it. `richText`
 * builds the entries that need nothing but a server record; the others spell out `draw` because
 * they pass further props or show plain text.
 */
import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { RichTextValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { TesselRichTextView } from './RichTextView';
import { TesselTextView, TextView } from './TextView';

/**
 * The same record is listed and drawn, so the two can't differ.
 */
function richText(name: string, record: RichTextValue): GalleryEntry {
  return {
    name,
    record,
    draw: () => <TesselRichTextView richTextValue={record} variant="body1" />,
  };
}

/**
 * Shared by three entries, so a change here shows in the copy button, icon and placeholder
 * samples.
 */
const upiId: RichTextValue = {
  type: 'RichTextValue',
  text: 'UPI ID: asha@upi',
  showClipboard: true,
  clipboardText: 'asha@upi',
};

/**
 * The range indexes count UTF-16 units, in which the emoji takes two. So 11 to 14 is "₹50", 21 to
 * 32 is "Terms apply" and 34 to 52 is "offer ends tonight". The end is exclusive, and the text
 * between the ranges stays plain. Changing the sentence means counting again.
 */
export const gallery: GalleryEntry[] = [
  {
    name: 'Variants in their four weights',
    // Both loops read the token objects, so a new variant or weight appears here by itself.
    draw: () =>
      Object.entries(TypographyVariant).map(([name, variant]) => (
        <View key={variant}>
          {Object.values(FontWeight).map((weight) => (
            <TextView key={weight} variant={variant} weight={weight} numberOfLines={1}>
              {`${name} ${weight}`}
            </TextView>
          ))}
        </View>
      )),
  },
  richText('Ranges', {
    type: 'RichTextValue',
    text: '🎉 You got ₹50 back. Terms apply, offer ends tonight.',
    styles: [
      { startIndex: 11, endIndex: 14, fontWeight: 'bold', color: '#039855', fontSize: 20 },
      { startIndex: 21, endIndex: 32, textDecorationLine: 'underline' },
      { startIndex: 34, endIndex: 52, fontWeight: 'semibold', color: '#4D43FE' },
    ],
  }),
  richText('Style, alignment and a box', {
    type: 'RichTextValue',
    text: 'Your money is safe. We return it within three days.',
    style: {
      color: '#1D2939',
      fontSize: 18,
      lineHeight: 26,
      fontWeight: 'medium',
      textAlign: 'center',
    },
    containerStyle: { backgroundColor: '#EEF4FF', borderRadius: 12, padding: 16 },
  }),
  richText('Two lines at most', {
    type: 'RichTextValue',
    text: 'A long text is cut after as many lines as its record allows, whatever else it may still have to say to whoever reads it on a small phone.',
    noOfLines: 2,
  }),
  richText('Copy button', upiId),
  richText('Inline buttons', {
    type: 'RichTextValue',
    text: 'No bank account yet.',
    actionButtons: [
      {
        value: {
          title: 'Add one',
          buttonViewType: 'LINK',
          buttonSize: 'SMALL',
          style: { marginLeft: 4 },
        },
        action: { type: 'ADD' },
      },
    ],
  }),
  {
    name: 'Icon after the text',
    record: { ...upiId, showClipboard: false },
    // The prop's false wins over the true in `upiId`, so no copy button is drawn. The listed
    // record says false as well, to match what is seen.
    draw: () => (
      <TesselRichTextView
        richTextValue={upiId}
        showClipboard={false}
        variant="heading6"
        weight="semibold"
        icon={{ source: staticImage('transaction/check_verified.png'), width: 20, height: 20 }}
      />
    ),
  },
  {
    name: 'Plain text with a copy button',
    // The copied text is given separately, so the button copies "4521 8890" without the word
    // "Reference".
    draw: () => (
      <TesselTextView variant="body2" weight="medium" showClipboard clipboardText="4521 8890">
        Reference 4521 8890
      </TesselTextView>
    ),
  },
  {
    name: 'Placeholder',
    record: upiId,
    // The width of 180 replaces the default one of `TesselRichTextView`.
    draw: () => <TesselRichTextView richTextValue={upiId} visible={false} shimmerWidth={180} />,
  },
];

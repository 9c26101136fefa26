/*
 * Provides sample data for the widgets from which ordinary pages are built. Each constant pairs a
 * widget type and a title with a function that returns named samples, and `basics` collects them
 * in the order in which the menu lists them. Samples with pictures need the origin of the visit,
 * which is why the data is made by a function and not once at the start. Beside the usual look,
 * several entries have samples with long texts or without any data, which show how a widget copes
 * with them.
 */
import type {
  ButtonListData,
  CardSummaryListData,
  DialogData,
  FooterWidgetData,
  NavigationBarData,
  PageTitleData,
  RichTextTitleData,
} from '@/network/wire/widget';
import { navigate } from '../../../builders/action.ts';
import { backButton, barIcon } from '../../../builders/navigationBar.ts';
import { entry, longText, longTitle, type WidgetEntry } from '../../../builders/samples.ts';
import { button, card, header, picture, richText } from '../../../builders/widgets.ts';

/**
 * The samples share this one action, so a tap shows that a part reacts, not that it leads to a
 * fitting page.
 */
const open = navigate('/demo/two');

/**
 * A small text button for use inside other widgets. The left margin keeps it off the text that it
 * follows.
 */
const link = (title: string) =>
  button(title, open, { buttonViewType: 'LINK', buttonSize: 'SMALL', style: { marginLeft: 8 } });

/**
 * The samples differ in what surrounds the title: the first has a back button and two actions, the
 * second lets long texts compete with a single action, and the third has neither a back button nor
 * actions, but a title that can be tapped itself.
 */
const bars = entry<NavigationBarData>('NAVIGATION_BAR_WIDGET', 'Navigation bar', ({ origin }) => {
  const closeButton = backButton(origin);
  // The bar expects the button one level deeper, so only the `value` of the link is taken. The
  // action that belongs to the link is lost that way and has to be given again beside it.
  const help = { value: { button: link('Help').value }, action: open };
  return {
    'As usual': {
      closeButton,
      title: { value: { showImageAndTitle: true, title: 'Kavora', subtitle: 'Hello, Asha' } },
      actions: [barIcon(origin, 'profile/purple_qr.png', 'My QR code', open), help],
    },
    'Long texts': {
      closeButton,
      title: { value: { showImageAndTitle: true, title: longTitle, subtitle: longText } },
      actions: [help],
    },
    'With a styled title and an icon': {
      title: {
        value: {
          showImageAndTitle: true,
          richTitle: richText('asha@kavora', { style: { color: '#4D43FE', fontSize: 14 } }),
          icon: picture(origin, 'app/chevron_down.png', { width: 16, height: 16 }),
        },
        action: open,
      },
    },
  };
});

const titles = entry<PageTitleData>('PAGE_TITLE', 'Page title', () => {
  // The tag and the subtitle below appear only in the sample with long texts, where title, tag,
  // subtitle and button all have to share the space.
  const tagValue = {
    style: { marginLeft: 8, paddingHorizontal: 8, borderRadius: 8, backgroundColor: '#D1FADF' },
    richText: richText('New', { style: { fontSize: 12, lineHeight: 18, color: '#027A48' } }),
  };
  // `clipboardText` is separate from the text that is shown, so both have to be changed together
  // if copying should yield what the user sees.
  const subTitleValue = richText('asha@kavora', {
    showClipboard: true,
    clipboardText: 'asha@kavora',
    actionButtons: [link('Change')],
  });
  // `header` returns an object with the title inside. Spreading it and adding `action` beside
  // makes the title react to a tap without changing what `header` builds for others. The empty
  // sample sends no title at all.
  return {
    'As usual': { pageTitle: { ...header('Your payments of this month'), action: open } },
    'Long texts': {
      pageTitle: header(longTitle, { subTitleValue, tagValue, actionButton: link('Add') }),
    },
    Empty: {},
  };
});

const texts = entry<RichTextTitleData>('RICH_TEXT_TITLE', 'Texts', ({ origin }) => {
  const icon = picture(origin, 'app/clipboard_new_1.png', { width: 20, height: 20 });
  // Six words, each with its own padding and background. The sample that uses them leaves out
  // `orientation`, in contrast to the first one, which sets `PORTRAIT`.
  const words = ['Rent', 'Groceries', 'Travel', 'Cinema', 'Electricity', 'Water'];
  return {
    'As usual': {
      orientation: 'PORTRAIT',
      containerStyle: { gap: 8 },
      renderableComponents: [
        { value: richText('Your money is safe.') },
        { value: richText('See your last bill', { icon }), action: open },
      ],
    },
    'Side by side': {
      containerStyle: { gap: 8 },
      renderableComponents: words.map((word) => ({
        value: richText(word, { containerStyle: { backgroundColor: '#EEF4FF', padding: 8 } }),
      })),
    },
  };
});

/**
 * In the second sample only "Pay" has `flex: 1`, so it takes the width that "Later" leaves over.
 * Giving both the same style would split the row evenly instead.
 */
const buttons = entry<ButtonListData>('BUTTON_LIST_WIDGET', 'Buttons', () => ({
  'As usual': { buttonList: [button('Pay ₹350', open)] },
  'Two, of which one stretches': {
    buttonList: [
      button('Pay', open, { style: { flex: 1 } }),
      button('Later', open, { buttonViewType: 'OUTLINE' }),
    ],
  },
}));

const messages = entry<DialogData>('DIALOG_WIDGET', 'Message', ({ origin }) => ({
  'As usual': {
    icon: picture(origin, 'transaction/check_verified.png'),
    title: { text: 'Account linked' },
    description: { text: 'You can pay from your State Bank account now.' },
    buttonList: [button('Done', open)],
  },
}));

/**
 * Both orientations get the very same cards, so any difference between the two samples comes from
 * the layout. The failure has no cards, only the card that takes their place.
 */
const cardLists = entry<CardSummaryListData>('CARD_SUMMARY_LIST', 'List of cards', () => {
  const renderableComponents = ['Bank accounts', 'Cards', 'Help'].map((title) =>
    card(title, undefined, open),
  );
  return {
    'As usual': { orientation: 'PORTRAIT', renderableComponents },
    'A strip': { orientation: 'LANDSCAPE', renderableComponents },
    'A failure': { failCard: { value: { title: richText('Offers could not be loaded') } } },
  };
});

const footer = entry<FooterWidgetData>('FOOTER_WIDGET', 'Footer', ({ origin }) => ({
  'As usual': {
    imageValue: picture(origin, 'new_scanner_footer/non_powered_by_upi_logo.png', {
      width: 180,
      height: 20,
    }),
  },
}));

/** The widgets that make up nearly every page. */
export const basics: readonly WidgetEntry[] = [
  bars,
  titles,
  texts,
  buttons,
  messages,
  cardLists,
  footer,
];

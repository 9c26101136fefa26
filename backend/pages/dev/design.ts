/*
 * Answers with a page that puts rich texts, dialog widgets, buttons and share buttons below each
 * other, so that their looks can be compared. The page is built anew for each visit because the
 * picture builders need the origin of the request. The helpers and the list of buttons stand below
 * the page; this works because they are first used when a visit is answered, after the module has
 * loaded.
 */
import type { Slot } from '@/network/wire/page';
import type { ButtonValue } from '@/network/wire/value';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { page, slot, widget } from '../../builders/page.ts';
import { button, buttonSlot, picture, richText } from '../../builders/widgets.ts';

/**
 * Shared by the texts and buttons here that need some action to follow, including the entries
 * inside the expandable button.
 */
const open = navigate('/dev/answers');

/** Texts, pictures and buttons of every kind. */
export const design: PageSource = {
  open: true,
  // The bold range has to match the text by hand: 15 characters stand before the UPI ID and the ID
  // has 11, so the range runs from 15 up to, but not including, 26. A change to the text must also
  // move these indexes.
  answer: ({ origin }) =>
    page({ pn: 'Design', pgid: 'design' }, [
      slot(
        'texts',
        widget('RICH_TEXT_TITLE', {
          orientation: 'PORTRAIT',
          renderableComponents: [
            { value: richText('A plain text that a tap follows'), action: open },
            {
              value: richText('Your UPI ID is asha@kavora', {
                styles: [{ startIndex: 15, endIndex: 26, fontWeight: 'bold' }],
                showClipboard: true,
                clipboardText: 'asha@kavora',
                actionButtons: [
                  {
                    value: { buttonViewType: 'LINK', title: 'Change', style: { marginLeft: 8 } },
                    action: open,
                  },
                ],
              }),
            },
          ],
        }),
      ),
      dialog(origin, 'A drawn icon', 'app/clipboard_new_1.png'),
      dialog(origin, 'A picture of the app', 'transaction/status/pending_txn.png'),
      dialog(origin, 'A picture of the server', 'dev/remote.png'),
      slot(
        'buttons',
        widget('BUTTON_LIST_WIDGET', {
          buttonList: buttons.map((value) => ({ value, action: open })),
          style: { alignItems: 'center' },
        }),
      ),
      buttonSlot('shared', [
        sharePicture(origin, 'Share a picture', 'dev/remote.png'),
        sharePicture(origin, 'Share another', 'transaction/status/pending_txn.png'),
      ]),
    ]),
};

/**
 * The picture's path doubles as the name of the slot, so two dialogs on this page need different
 * pictures to keep their slots apart.
 */
function dialog(origin: string, title: string, path: string): Slot {
  return slot(
    path,
    widget('DIALOG_WIDGET', {
      icon: picture(origin, path),
      title: { text: title },
      buttonList: [],
    }),
  );
}

/** A button that shares a picture, which the phone draws only when it is shared. */
function sharePicture(origin: string, title: string, path: string) {
  // The size comes after the spread, so 300 by 200 wins over a size that the picture builder may
  // have set.
  const image = { ...picture(origin, path), width: 300, height: 200 };
  const shareContext = { image, text: { text: title } };
  return button(title, action('CLIENT_SHARE', { params: { dataAction: { shareContext } } }));
}

/**
 * The page gives each of these the same action, except that the entries of the expandable button
 * carry their own. A disabled button belongs in the list too, with a separate title for that
 * state.
 */
const buttons: ButtonValue[] = [
  { buttonViewType: 'SOLID', title: 'Solid' },
  { buttonViewType: 'SOLID_SECONDARY', title: 'Second solid' },
  { buttonViewType: 'OUTLINE', title: 'Outline' },
  { buttonViewType: 'LINK', title: 'Link' },
  {
    buttonViewType: 'EXPANDABLE',
    title: 'Menu',
    buttons: ['First', 'Second'].map((title) => ({
      value: { buttonViewType: 'LINK', title },
      action: open,
    })),
  },
  { buttonViewType: 'TOOLTIP', title: 'Hint', toolTipText: 'What a hint says' },
  {
    buttonViewType: 'WITH_TAG',
    title: 'With a tag',
    tag: richText('New', {
      textColor: '#027A48',
      containerStyle: {
        backgroundColor: '#D1FADF',
        borderRadius: 8,
        paddingLeft: 8,
        paddingRight: 8,
      },
    }),
  },
  {
    // This button counts down after "Start a cool-down" was tapped on `/dev/answers`.
    buttonViewType: 'TIMER_BUTTON',
    title: 'Send again',
    timer: {
      clientTimer: true,
      timerKeyType: 'DEVICE_BINDING',
      prefix: { title: 'Send again in' },
      suffix: 's',
    },
  },
  { buttonViewType: 'SOLID', title: 'Enabled', disabledTitle: 'Disabled', disabled: true },
];

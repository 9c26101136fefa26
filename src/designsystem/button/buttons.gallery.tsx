/*
 * Lists sample buttons for the gallery, each with a name, a function that draws it and, with one
 * exception, the record it is drawn from. Small helpers build the entries that differ only in
 * their records or state; the others are written out. Most samples go through TesselButton, while
 * two draw ExpandableButton and ButtonView directly to reach a state or an input of theirs. The
 * timer sample depends on stored data, so a component writes that first and draws the button
 * afterwards.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { ButtonValue } from '@/network/wire/value';
import { staticImage } from '@/platform/assets/staticImage';
import { now } from '@/platform/chance';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { ButtonSize, ButtonViewType } from './buttonKinds';
import { ButtonView } from './ButtonView';
import { ExpandableButton } from './ExpandableButton';
import { TesselButton, type TesselButtonProps } from './TesselButton';

const { LARGE, SMALL } = ButtonSize;
const { SOLID, OUTLINE, LINK, SOLID_SECONDARY } = ButtonViewType;

function icon(file: string, alternateText: string) {
  return { type: 'ImageValue', source: staticImage(file), alternateText, width: 24, height: 24 };
}
const info = icon('upi_accounts/info_circle.png', 'Why is this account greyed out?');
const dots = icon('app/vertical_dots.png', 'More');

/**
 * Without a title, the picture is all that the button shows. Two entries share this record, so a
 * change here affects both.
 */
const menu: ButtonValue = {
  buttonViewType: 'EXPANDABLE',
  image: dots,
  buttons: [
    { value: { title: 'Edit nickname' }, action: { type: 'CLIENT_CLOSE_PAGE' } },
    { value: { title: 'Remove account' }, action: { type: 'CLIENT_CLOSE_PAGE' } },
  ],
};

/**
 * The timerKeyType has to be the key under which StartedTimer stores the end time; with another
 * key the button would find none and stay hidden.
 */
const timer: ButtonValue = {
  buttonViewType: 'TIMER_BUTTON',
  title: 'Resend SMS',
  timer: {
    clientTimer: true,
    timerKeyType: 'GALLERY_TIMER',
    prefix: { title: 'Wait' },
    suffix: 'to resend',
  },
};

type State = Omit<TesselButtonProps, 'value'>;

/**
 * The state holds props of TesselButton that aren't part of the record, such as isDisabled, so the
 * gallery's record doesn't contain them.
 */
function button(name: string, value: ButtonValue, state?: State): GalleryEntry {
  return { name, record: value, draw: () => <TesselButton value={value} {...state} /> };
}

/** One kind of button in all its states. */
function states(kind: ButtonViewType, title: string): GalleryEntry {
  const value: ButtonValue = { buttonViewType: kind, title };
  return {
    name: `${kind}: enabled, loading, disabled`,
    record: value,
    // All three buttons get the same record, so any difference between them comes from the props
    // alone.
    draw: () => (
      <View style={styles.column}>
        <TesselButton value={value} />
        <TesselButton value={value} isLoading />
        <TesselButton value={value} isDisabled />
      </View>
    ),
  };
}

function row(name: string, values: ButtonValue[]): GalleryEntry {
  return {
    name,
    record: values,
    // The index will do as a key, since the records of a row are fixed and never change places.
    draw: () => (
      <View style={styles.row}>
        {values.map((value, index) => (
          <TesselButton key={index} value={value} />
        ))}
      </View>
    ),
  };
}

/**
 * Among the records with pictures, the second has no label, so its horizontal padding equals the
 * vertical one: a picture of 24 with 12 on each side is square. The third has no kind either and
 * is drawn like a link, without padding or a border.
 */
export const gallery: GalleryEntry[] = [
  states(SOLID, 'Pay now'),
  states(OUTLINE, 'Not now'),
  states(SOLID_SECONDARY, 'Add bank account'),
  states(LINK, 'Forgot App PIN'),
  states('SWIPE', 'Swipe to pay'),
  states('SEARCH_BUTTON', 'Search by name or number'),
  states('REWARD_BALANCE', '₹240 cashback'),
  row('Sizes', [
    { buttonViewType: SOLID, buttonSize: LARGE, title: 'Large' },
    { buttonViewType: SOLID, buttonSize: SMALL, title: 'Small' },
    { buttonViewType: OUTLINE, buttonSize: SMALL, title: 'Small' },
  ]),
  row('Sharing a row', [
    { buttonViewType: OUTLINE, title: 'Cancel', style: { flex: 1 } },
    { buttonViewType: SOLID, title: 'Open settings', style: { flex: 1 } },
  ]),
  button('Own colours and text', {
    buttonViewType: SOLID,
    title: 'Pay ₹1,500',
    buttonColor: '#B5EF85',
    buttonTextColor: '#1D2939',
    buttonTextSize: 18,
    buttonTextLineHeight: 24,
    buttonTextWeight: 'bold',
    borderRadius: 8,
  }),
  button(
    'Another title while disabled',
    { buttonViewType: SOLID, title: 'Continue', disabledTitle: 'Enter 4 digits to continue' },
    { isDisabled: true },
  ),
  row('With a picture, and only a picture', [
    { buttonViewType: OUTLINE, title: 'Copy', image: icon('app/clipboard_new_1.png', '') },
    { buttonViewType: OUTLINE, image: icon('app/clipboard_new_1.png', 'Copy') },
    { image: icon('app/clipboard_new_1.png', 'Copy') },
  ]),
  button('Placeholder', {
    title: 'Pay',
    shimmerProps: { visible: true, shimmerWidth: 220, shimmerHeight: 30 },
  }),
  button('WITH_TAG', {
    buttonViewType: 'WITH_TAG',
    title: 'Activate UPI Lite',
    tag: {
      text: 'Get ₹20 cashback',
      textColor: '#05603A',
      containerStyle: {
        backgroundColor: '#D1FADF',
        borderRadius: 8,
        paddingLeft: 8,
        paddingRight: 8,
      },
    },
  }),
  button('TOOLTIP', {
    buttonViewType: 'TOOLTIP',
    image: info,
    toolTipText: 'Unable to pay via this mode',
  }),
  {
    name: 'EXPANDABLE',
    record: menu,
    // At the right edge there is room for a menu that ends just left of its button. By placeMenu,
    // with a window 360 wide, a button at 320 and a menu 128 wide, the menu's right distance is
    // the smaller of 42 and 224, so it stays beside the button.
    draw: () => (
      <View style={styles.atEnd}>
        <TesselButton value={menu} />
      </View>
    ),
  },
  {
    name: 'EXPANDABLE, while an action runs',
    // The loading state is a fixed prop here, so it lasts as long as the entry is shown, and
    // clicks do nothing.
    draw: () => (
      <View style={styles.atEnd}>
        <ExpandableButton
          value={menu}
          onClick={() => undefined}
          isActionLoading
          isActionSuccess={false}
          EntryButton={TesselButton}
        />
      </View>
    ),
  },
  { name: 'TIMER_BUTTON', record: timer, draw: () => <StartedTimer /> },
  {
    name: 'Base view with an unconverted style',
    record: { title: 'Know more', style: { padding: 4, borderWidth: '2px', alignItems: 'CENTER' } },
    // The style is passed in the server's notation, such as '2px' and 'CENTER', straight to
    // ButtonView, so no component above it can convert it first. The record above repeats these
    // values and has to be changed along with them.
    draw: () => (
      <ButtonView
        value={{
          title: 'Know more',
          style: { padding: 4, borderWidth: '2px', alignItems: 'CENTER' },
        }}
      />
    ),
  },
];

/** A timer button is only drawn if the app has stored an end time for its timer. */
function StartedTimer() {
  const [isStored, setIsStored] = useState(false);
  // Runs once per mount, so opening the entry again stores a new end time.
  useEffect(() => {
    // Used twice, for the end time and as the last argument of setItem, so that the two can't
    // drift apart.
    const lifetime = 65_000;
    // The state changes only after the write has succeeded. If the button were drawn earlier, it
    // might look for an end time that isn't stored yet; if the write fails, nothing is drawn.
    void TimedAsyncStore.setItem('GALLERY_TIMER', now() + lifetime, lifetime).then(() =>
      setIsStored(true),
    );
  }, []);
  return isStored ? <TesselButton value={timer} /> : null;
}

const styles = StyleSheet.create({
  column: { gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  atEnd: { alignItems: 'flex-end' },
});

/*
 * Draws the contact list and its two companion views with invented people. `Contacts` keeps the
 * typed text and the chosen person in its state, computes the list anew with `listContacts` on
 * each render, and passes it to `ContactListView`. The sample lists are built once when the module
 * loads and are shared by the entries.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SearchBar } from '@/designsystem/search/SearchBar';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { staticImage } from '@/platform/assets/staticImage';
import type { ContactDetails } from './ContactDetails';
import { listContacts, noLookUp, type ContactProviderType } from './contactList';
import { ContactListView } from './ContactListView';
import { ContactPermissionView } from './ContactPermissionView';
import { ScanningContactView } from './ScanningContactView';

/**
 * Reused in several samples. Where she appears twice in one list, the copy gets another `id`, so
 * that the rows stay distinct.
 */
const meera: ContactDetails = { id: '1', name: 'Meera Iyer', number: '098765 00002' };
const photo = staticImage('app/self_pay.png');

/**
 * Each person shows another kind of row: a photo from the card, a last payment, a photo without
 * the card flag, a name too long for most rows, a number without a name, and a person with a
 * button of their own. Months in `Date.UTC` count from 0, so 11 is December.
 */
const paid: readonly ContactDetails[] = [
  {
    id: '2',
    name: 'Self pay',
    number: 'To your own account',
    photoUri: photo,
    isPhotoOfCard: true,
  },
  {
    ...meera,
    latestTransaction: {
      id: 'T1',
      status: 'SUCCESS',
      entryType: 'DEBIT',
      amount: 600,
      epochTimestamp: Date.UTC(2026, 11, 21, 9),
    } as ContactDetails['latestTransaction'],
  },
  { ...meera, id: '3', photoUri: photo },
  { id: '4', name: 'Venkatanarasimharajuvaripeta Subrahmanya Murthy', number: '9876500027' },
  { id: '5', number: '9876500005' },
  {
    id: '6',
    name: 'Naina Sethi',
    number: '9876512345',
    next: { value: { title: 'Pay' }, action: { type: 'PAY' } },
  },
];

/**
 * The spaces around the first name and number are deliberate: they are what remains when "Asha Rao
 * • 9000000001" is split at the bullet. Meera is here both as a card and as a plain contact, as
 * happens when a recharged number is also in the phone book.
 */
const recharged: readonly ContactDetails[] = [
  {
    id: '7',
    type: 'PRE_FETCHED',
    name: 'Asha Rao ',
    number: ' 9000000001',
    description: { value: { text: 'Airtel prepaid' } },
  },
  { ...meera, type: 'PRE_FETCHED', description: { value: { text: 'Jio prepaid' } } },
  { ...meera, id: '8' },
];

const first = ['Aarav', 'Divya', 'Farah', 'Kiran', 'Meera', 'Ravi', 'Zara'];
const last = ['Bhat', 'Das', 'Iyer', 'Menon', 'Rao', 'Shah', 'Singh', 'Thomas', 'Verma', 'Yadav'];
/**
 * Seven first and ten last names share no factor, so 70 different names come before one repeats:
 * index 10 gives "Kiran Bhat", and index 70 is "Aarav Bhat" again. The numbers all differ and keep
 * ten digits, up to 8962308679 for the last index.
 */
const longBook: readonly ContactDetails[] = Array.from({ length: 3000 }, (_, index) => ({
  id: String(index),
  name: `${first[index % first.length]} ${last[index % last.length]}`,
  number: String(7_000_000_000 + index * 654_321),
}));

interface Props {
  kind?: ContactProviderType;
  suggestions?: readonly ContactDetails[];
  contacts?: readonly ContactDetails[];
  start?: string;
}

/** A search field with its list, which needs no page, no permission and no server. */
function Contacts({ kind = 'SEND_MONEY', suggestions = [], contacts = [], start }: Props) {
  // `start` is only the first value. Later the field owns the text, and cancelling sets it to an
  // empty string, not back to `start`.
  const [query, setQuery] = useState(start);
  const [chosen, setChosen] = useState<ContactDetails>();
  // The permission counts as checked and granted and `noLookUp` stands in for the server, so the
  // result depends only on the props and the typed text. All three providers are given for every
  // `kind`, which lets one component serve all lists.
  const list = listContacts(kind, {
    dataProviders: [
      { type: 'PRE_FETCHED', sectionLabel: 'Recents' },
      { type: 'LOCAL', sectionLabel: 'Contacts' },
      { type: 'CLIENT_CONTACT_WHITELIST' },
    ],
    searchQuery: query,
    contacts,
    suggestions,
    isFetchingContacts: false,
    hasPermission: true,
    hasCheckedForPermission: true,
    lookUp: noLookUp,
  });
  return (
    <View style={styles.page}>
      <SearchBar
        placeholder="Name or mobile number"
        containerStyle={styles.field}
        autoFocus={false}
        value={query}
        onChangeText={setQuery}
        handleInputCancel={() => setQuery('')}
      />
      <Text>{chosen ? `Chosen: ${chosen.name} ${chosen.number}` : 'Nobody is chosen.'}</Text>
      <ContactListView kind={kind} list={list} searchQuery={query} onPress={setChosen} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    ...StyleSheet.absoluteFill,
    padding: 24,
    gap: 12,
    backgroundColor: tesselPalette.color_gray_50,
  },
  field: { height: 48, borderRadius: 8, paddingHorizontal: 12 },
});

/**
 * `draw` creates its element only when called, so the long list costs no rendering until its entry
 * is drawn. The entry with a text starts with "e" typed, to show a filtered list without any
 * input.
 */
export const gallery: GalleryEntry[] = [
  { name: 'To pay', ownScreen: true, draw: () => <Contacts suggestions={paid} /> },
  { name: 'With a text', ownScreen: true, draw: () => <Contacts suggestions={paid} start="e" /> },
  {
    name: 'To recharge',
    ownScreen: true,
    // The samples have type PRE_FETCHED where they represent cards, and go in as suggestions, as
    // the recharge hook does it.
    draw: () => <Contacts kind="RECHARGE" suggestions={recharged} />,
  },
  {
    name: 'To ask for an invite',
    ownScreen: true,
    // People to invite are passed as contacts, because the hook for this list has no suggestions.
    draw: () => <Contacts kind="WHITELISTED" contacts={[meera]} />,
  },
  {
    name: '3,000 contacts',
    ownScreen: true,
    draw: () => <Contacts suggestions={paid} contacts={longBook} />,
  },
  {
    name: 'Without the permission',
    // The press handler does nothing, so no system dialog opens from the gallery.
    draw: () => <ContactPermissionView contactProviderType="SEND_MONEY" onPress={() => {}} />,
  },
  { name: 'Nobody to ask yet', draw: () => <ScanningContactView onPress={() => {}} /> },
];

import type { ComponentType } from 'react';
import type { ScrollViewProps } from 'react-native';
import type { ContactDetails } from './ContactDetails';
import type { ContactList, ContactProviderType } from './contactList';

export interface ContactListViewProps {
  kind: ContactProviderType;
  list: ContactList;
  searchQuery?: string;
  /** Somebody was chosen. */
  onPress: (contact: ContactDetails) => void;
  /** Draws the scroll area, for a page that moves with it. */
  renderScrollComponent?: ComponentType<ScrollViewProps>;
}

/** Draws the contacts of a list; what stands in their place is the caller's. */
export function ContactListView(_props: ContactListViewProps) {
  return null;
}

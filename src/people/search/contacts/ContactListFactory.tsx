/*
 * Picks the contact source that fits the data providers and draws its result, either as rows or as
 * a placeholder. The provider type selects a small component from a table, and that component's
 * hook turns the props into a `list`. Type and list then go to one shared component, which reads
 * `list.shows` to decide what to draw. A permission card and a loader can lie over either outcome.
 */
import { useEffect, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import {
  EmptyComponent,
  NO_RESULT_FOUND,
  NoResult,
  SearchLoading,
} from '@/designsystem/search/SearchStates';
import { TextView } from '@/designsystem/text/TextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { goBack } from '@/navigation/navigationService';
import type { SearchWidgetData } from '@/network/wire/search';
import { isRecord } from '@/platform/json';
import { RichActionCardView } from '@/serverPages/cards/RichActionCardView';
import { RichCardView } from '@/serverPages/cards/RichCardView';
import { getContactProviderType, type ContactList, type ContactProviderType } from './contactList';
import { ContactListView, type ContactListViewProps } from './ContactListView';
import { ContactPermissionView } from './ContactPermissionView';
import {
  useRechargeContactProvider,
  useWhitelistedContactProvider,
  type ContactProviderParams,
} from './contactProviders';
import { ScanningContactView } from './ScanningContactView';
import { useSendMoneyContactProvider } from './sendMoneyProvider';

interface ContactListProps
  extends
    ContactProviderParams,
    Pick<ContactListViewProps, 'onPress' | 'scrollOffset' | 'hiddenHeight'>,
    Pick<SearchWidgetData, 'noMatchCard' | 'noCollectionCard'> {
  onAllowPermissionPress: () => void;
  /** The action of a chosen contact is running. */
  isClickActionLoading: boolean;
}

/** The list of contacts for what the search is for: paying, recharging or asking for an invite. */
export function ContactListFactory(props: ContactListProps) {
  // Each kind has a component of its own because each calls a different hook. If the kind changes,
  // React sees another component type and mounts it afresh, so the hooks of two kinds never mix in
  // one component.
  const List = lists[getContactProviderType(props.dataProviders)];
  return <List {...props} />;
}

/**
 * The table is outside the component so that its entries keep their identity. If they were created
 * during a render, React would take them for new types each time and mount the list again, losing
 * its state.
 */
const lists: Readonly<Record<ContactProviderType, ComponentType<ContactListProps>>> = {
  SEND_MONEY: (props) => (
    <ContactListCommon kind="SEND_MONEY" list={useSendMoneyContactProvider(props)} {...props} />
  ),
  RECHARGE: (props) => (
    <ContactListCommon kind="RECHARGE" list={useRechargeContactProvider(props)} {...props} />
  ),
  WHITELISTED: (props) => (
    <ContactListCommon kind="WHITELISTED" list={useWhitelistedContactProvider(props)} {...props} />
  ),
};

interface CommonProps extends ContactListProps {
  kind: ContactProviderType;
  list: ContactList;
}

/** The contacts of a list, or a placeholder if there are none. */
function ContactListCommon(props: CommonProps) {
  const { kind, list, searchQuery, onPress, scrollOffset, hiddenHeight } = props;
  // This is `false` for CONTACTS. Otherwise both keys count: NO_RESULT gives plain text for
  // SEND_MONEY, but for WHITELISTED it gives the entry that can draw `noMatchCard`.
  const Placeholder = list.shows !== 'CONTACTS' && placeholders[kind][list.shows];

  // The next list starts at its top, so the views that follow the scroll offset must go back too.
  const isListGone = Boolean(Placeholder);
  // A change from one placeholder to another, such as SEARCHING to NO_RESULT, leaves `isListGone`
  // true and doesn't run this again.
  useEffect(() => {
    if (isListGone) {
      scrollOffset?.setValue(0);
    }
  }, [isListGone, scrollOffset]);

  return (
    <View {...keepFocus} style={styles.list}>
      {Placeholder ? (
        <Placeholder {...props} />
      ) : (
        <ContactListView {...{ kind, list, searchQuery, onPress, scrollOffset, hiddenHeight }} />
      )}
      {list.isCardOver ? (
        <View style={styles.cardOver}>
          <PermissionCard {...props} />
        </View>
      ) : null}
      {props.isClickActionLoading ? <LoadingComponent noNavBarChange style={styles.cover} /> : null}
    </View>
  );
}

/**
 * CONTACTS is left out because it draws rows. Any other value of `shows` must have an entry, or
 * the tables below don't compile.
 */
type Placeholders = Readonly<
  Record<Exclude<ContactList['shows'], 'CONTACTS'>, ComponentType<CommonProps>>
>;

/**
 * Serves both as the placeholder for PERMISSION_CARD and as the card over the list when
 * `isCardOver` is set.
 */
const PermissionCard = ({ kind, onAllowPermissionPress }: CommonProps) => (
  <ContactPermissionView contactProviderType={kind} onPress={onAllowPermissionPress} />
);
const NothingFound = () => <NoResult title={NO_RESULT_FOUND} />;

const commonPlaceholders: Placeholders = {
  PERMISSION_CARD: PermissionCard,
  SEARCHING: SearchLoading,
  NO_RESULT: NothingFound,
  NOBODY: () => <EmptyComponent title="Enter a number" />,
  LOADER: () => <LoadingComponent noNavBarChange style={styles.loader} />,
};

/**
 * In WHITELISTED, the spread must come first, so that the entries after it replace the common
 * ones. PERMISSION_CARD and SEARCHING stay shared.
 */
const placeholders: Readonly<Record<ContactProviderType, Placeholders>> = {
  SEND_MONEY: commonPlaceholders,
  RECHARGE: commonPlaceholders,
  WHITELISTED: {
    ...commonPlaceholders,
    // The card's fields become props, so it is checked first. If the check fails, the plain text
    // appears.
    NO_RESULT: ({ noMatchCard }) =>
      isRecord(noMatchCard) ? <RichCardView {...noMatchCard} /> : <NothingFound />,
    NOBODY: ({ noCollectionCard }) =>
      isRecord(noCollectionCard) ? (
        <RichActionCardView {...noCollectionCard} />
      ) : (
        <ScanningContactView onPress={goBack} />
      ),
    LOADER: () => (
      <View style={styles.check}>
        <LoadingComponent noNavBarChange style={styles.loader} />
        <TextView style={styles.text}>
          {"Hang tight, we're checking which of your contacts you can request invite"}
        </TextView>
      </View>
    ),
  },
};

/**
 * If `normalizeVertical(100)` gives 85, `cardOver` starts at 100, and if it gives 120, at 120.
 * `cover` fills the whole wrapper and is drawn last, so the loader also lies above that card.
 */
const styles = StyleSheet.create({
  list: { flex: 1, marginTop: tesselDimension.normalizeVertical(12) },
  cardOver: {
    position: 'absolute',
    // The first row must stay visible. It doesn't get lower on a small phone.
    top: Math.max(100, tesselDimension.normalizeVertical(100)),
    left: 0,
    right: 0,
  },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  loader: { marginTop: 40, alignItems: 'center' },
  check: { alignItems: 'center' },
  text: { textAlign: 'center' },
});

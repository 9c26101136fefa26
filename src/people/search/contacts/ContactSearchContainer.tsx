import { NavigationContext } from '@react-navigation/native';
import {
  use,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentRef,
  type RefObject,
} from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { SearchBar } from '@/designsystem/search/SearchBar';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { SearchWidgetData } from '@/network/wire/search';
import type { useContactPermission } from '@/people/contacts/useContactPermission';
import { textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { SettingsSheet } from '../SettingsSheet';
import type { ContactDetails } from './ContactDetails';
import { ContactListFactory } from './ContactListFactory';
import type { ContactListViewProps } from './ContactListView';
import { getActionForResult } from './getActionForResult';

interface Props
  extends
    FocusEvents,
    Omit<ReturnType<typeof useContactPermission>, 'requestPermission'>,
    Pick<ContactListViewProps, 'scrollOffset' | 'hiddenHeight'> {
  searchWidgetData: SearchWidgetData;
  autoFocus: boolean;
}

interface FocusEvents {
  onSearchFocus?: () => void;
  onSearchBlur?: () => void;
}

type Field = ComponentRef<typeof TextInput>;

/** A search field with the list of contacts that it searches. */
export function ContactSearchContainer({
  searchWidgetData,
  autoFocus,
  scrollOffset,
  hiddenHeight,
  onSearchFocus,
  onSearchBlur,
  showPermissionsSheet,
  onPermissionsBottomSheetClose,
  ...permission
}: Props) {
  const { searchBar, dataProviders, noMatchCard, noCollectionCard } = searchWidgetData;
  const { searchIcon, searchHint, backgroundColor, borderColor } = searchBar?.value ?? {};
  const [query, setQuery] = useState<string>();
  const field = useRef<Field>(null);
  const { choose, isChoosing } = useChoice(dataProviders);
  const { onLayout, ...focus } = useKeptFocus(field, { onSearchFocus, onSearchBlur });
  return (
    <View style={styles.page} onLayout={onLayout}>
      <SearchBar
        inputRef={field}
        searchIcon={searchIcon}
        containerStyle={[
          styles.bar,
          { backgroundColor: backgroundColor ?? tesselPalette.color_gray_50 },
        ]}
        inputStyle={styles.text}
        inputBorderColor={borderColor}
        placeholder={textOf(searchHint?.text) || 'Search'}
        autoFocus={autoFocus}
        autoCorrect={false}
        value={query}
        onChangeText={setQuery}
        handleInputCancel={(event, input) => {
          event.stopPropagation();
          setQuery('');
          input?.blur();
        }}
        // These replace the search bar's own focus handlers, which colour its border.
        {...focus}
      />
      <ContactListFactory
        {...permission}
        dataProviders={dataProviders}
        searchQuery={query}
        onPress={choose}
        isClickActionLoading={isChoosing}
        noMatchCard={noMatchCard}
        noCollectionCard={noCollectionCard}
        scrollOffset={scrollOffset}
        hiddenHeight={hiddenHeight}
      />
      <SettingsSheet isVisible={showPermissionsSheet} onClose={onPermissionsBottomSheetClose} />
    </View>
  );
}

/**
 * Runs the action of a chosen contact. Further taps are ignored until the action has ended, and
 * until the user has come back from the page that it opened.
 */
function useChoice(dataProviders: SearchWidgetData['dataProviders']) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  const navigation = use(NavigationContext);

  const choose = (contact: ContactDetails) => {
    // The user may tap again while this page is still sliding away.
    if (isInFront(navigation)) {
      tap(getActionForResult(contact, dataProviders));
    }
  };
  return { choose, isChoosing: actionHandler.actionState.isLoading };
}

/**
 * A page that opens over this one takes the focus away from the field. When the user comes back,
 * the field gets it again.
 */
function useKeptFocus(
  field: RefObject<Field | null>,
  { onSearchFocus, onSearchBlur }: FocusEvents,
) {
  const navigation = use(NavigationContext);
  const wasTaken = useRef(false);

  const takeBack = () => {
    if (wasTaken.current && isInFront(navigation)) {
      field.current?.focus();
    }
  };
  const takeBackOnReturn = useEffectEvent(takeBack);
  useEffect(() => navigation?.addListener('focus', () => takeBackOnReturn()), [navigation]);

  return {
    onFocus: () => {
      wasTaken.current = false;
      onSearchFocus?.();
    },
    onBlur: () => {
      wasTaken.current = !isInFront(navigation);
      if (!wasTaken.current) {
        onSearchBlur?.();
      }
    },
    /** In a browser, the field can't get the focus before its page has a size. */
    onLayout: takeBack,
  };
}

/** Tells whether the page is in front, even between two renders. */
const isInFront = (navigation?: { isFocused: () => boolean }) => navigation?.isFocused() ?? true;

const { fontFamily, fontWeight } = tesselTypoGraphy.body1.regular;

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { height: 56, borderRadius: 8 },
  text: { fontFamily, fontWeight, fontSize: isIOS ? 18 : 16 },
});

import { useNavigation } from '@react-navigation/native';
import { useEffect, useState, type RefObject } from 'react';
import type { FlatList } from 'react-native';
import { useSelector } from 'react-redux';
import type { Slot } from '@/network/wire/Slot';
import { dispatch } from '@/platform/store/storeRef';
import { offsetVirtualizedList, selectOffsetVirtualizedList } from '@/platform/ui/UiContextSlice';

/** Scrolls the list where a widget of the page in front wants it, once for each request. */
export function useScrollRequests(listRef?: RefObject<FlatList<Slot> | null>): void {
  const navigation = useNavigation();
  const request = useSelector(selectOffsetVirtualizedList);
  // Left over from a page that could not scroll.
  const [earlierRequest] = useState(request);

  useEffect(() => {
    const list = listRef?.current;
    if (request && request !== earlierRequest && list && navigation.isFocused()) {
      list.scrollToOffset({ offset: request.offset, animated: true });
      dispatch(offsetVirtualizedList(undefined));
    }
  }, [request, earlierRequest, listRef, navigation]);
}

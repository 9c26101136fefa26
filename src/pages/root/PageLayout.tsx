import { createElement, useRef } from 'react';
import { StyleSheet, View, type FlatList } from 'react-native';

import type { LayoutChoice } from './chooseLayout';
import { PageError } from './PageError';
import { PageSheet } from './PageSheet';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';
import { findPageLayout, type PageLayoutProps } from '../pageLayouts';

import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { PageResponse } from '@/network/wire/PageResponse';
import type { Slot } from '@/network/wire/Slot';

interface Props extends Pick<PageLayoutProps, 'isLoading' | 'onRefresh' | 'updatedAt'> {
  layout: LayoutChoice;
  params: PageRouteParams;
  page?: PageResponse;
  errorType?: string;
  /** The bottom tabs stand below the page. */
  isTab: boolean;
}

/** Draws a page in the layout that was chosen for it. */
export function PageLayout({ layout, params, page, errorType, isTab, ...list }: Props) {
  const listRef = useRef<FlatList<Slot>>(null);
  const { url } = params;

  if (layout.kind === 'SHEET') {
    return <PageSheet {...{ params, page, errorType }} content={layout.content} />;
  }
  if (layout.kind === 'ERROR') {
    return (
      <View style={[styles.filling, isTab && styles.aboveTabs]}>
        <PageError errorType={layout.errorType} url={url} />
      </View>
    );
  }
  if (layout.kind === 'NOTHING') {
    return null;
  }
  const ownLayout = layout.kind === 'OWN' ? findPageLayout(layout.name) : undefined;
  if (ownLayout) {
    return createElement(ownLayout, { ...list, page: page ?? {}, url });
  }
  // Also in place of a layout that no feature has brought.
  return <WrappedMultiWidgetPage {...list} pageData={page} scrollEnabled listRef={listRef} />;
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  aboveTabs: { marginBottom: 66 },
});

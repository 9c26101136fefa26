/*
 * Draws a button in the shape of a search field, in which nothing can be typed. A press pushes the
 * search screen and hands over the same widget data that this bar was drawn from. The url of the
 * current page goes along in `searchContext`, where `searchHeader` reads it to decide whether the
 * search screen has a header.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { use } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { Shimmer } from '@/designsystem/loader/Shimmer';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SearchWidgetData } from '@/network/wire/search';
import type { WidgetProps } from '@/network/wire/widget';
import { textOf } from '@/platform/json';
import { windowWidth } from '@/platform/system/windowSize';

/** A bar that looks like a search field, and opens the search screen. */
export function SearchWidget({ widgetData }: WidgetProps<SearchWidgetData>) {
  // Undefined outside a navigator, as in the test. The url that `openSearch` reads is then
  // undefined too.
  const route = use(NavigationRouteContext);
  const { searchIcon, searchHint, borderColor, backgroundColor } =
    widgetData.searchBar?.value ?? {};

  function openSearch(): void {
    const { url } = (route?.params ?? {}) as Partial<PageRouteParams>;
    push(Routes.SearchScreen, {
      url: '',
      searchWidgetData: widgetData,
      requestParams: { searchContext: { url } },
    });
  }

  // The width is derived from the window: if that is 400 wide, 320 goes into
  // `normalizeHorizontal`.
  return (
    <Shimmer width={normalizeHorizontal(windowWidth * 0.8)} height={normalizeVertical(40)}>
      <Pressable
        role="button"
        style={[
          styles.bar,
          {
            borderColor: borderColor || tesselPalette.color_gray_300,
            backgroundColor: backgroundColor || tesselPalette.color_gray_25,
          },
        ]}
        onPress={openSearch}
      >
        {searchIcon ? <TesselImageComponent value={searchIcon} /> : null}
        <TextView variant={TypographyVariant.Body2} numberOfLines={1} style={styles.hint}>
          {textOf(searchHint?.text) || 'Search'}
        </TextView>
      </Pressable>
    </Shimmer>
  );
}

/**
 * Must stay above `styles`, which calls `normalizeHorizontal` as soon as the module loads. The
 * component may use both from further up, since it runs later.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: normalizeHorizontal(8),
    height: 56,
    padding: normalizeHorizontal(12),
    borderWidth: 1,
    borderRadius: normalizeHorizontal(8),
  },
  hint: { flexShrink: 1, color: tesselPalette.color_gray_400 },
});

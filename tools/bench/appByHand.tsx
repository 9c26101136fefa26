/*
 * Draws one of two fixed pages inside the providers that an app of these libraries needs. The path
 * of the address is read once, while the module loads, and decides which page the navigator gets,
 * whether it has a header and whether fonts are loaded. The home page takes its texts from the
 * constant lists below and passes people and bills through the same row of tiles. Nothing is
 * fetched and no press has an effect, so a start consists of running the script, loading fonts and
 * drawing.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { configureStore, createSlice } from '@reduxjs/toolkit';
import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';
import { registerRootComponent } from 'expo';
import {
  FlatList,
  RefreshControl,
  ScrollView,
  StyleSheet,
  Text,
  TouchableOpacity,
  View,
} from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { Provider } from 'react-redux';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { loadAppFonts, useAppFonts } from '@/platform/assets/fonts';

/**
 * A small app to compare the real one with. It starts with the same libraries and draws the home
 * page of the development backend, written by hand for one user. At `/empty` it draws a single
 * text.
 */
const api = createApi({ baseQuery: fakeBaseQuery(), endpoints: () => ({}) });
/**
 * The slice has no reducers, so its state stays `{}`. Creating the store is still part of the
 * start. The key `api` in the store is the default `reducerPath` of `createApi` and has to match
 * it.
 */
const slice = createSlice({ name: 'empty', initialState: {}, reducers: {} });
const store = configureStore({ reducer: { api: api.reducer, empty: slice.reducer } });
const Stack = createStackNavigator();
/**
 * Only the exact path counts: `/empty/` draws the home page.
 */
const isEmpty = window.location.pathname === '/empty';

const people = ['Self pay', 'Naina Sethi', 'Om Puri', 'Tara Bose'];

/**
 * `timeStarts` in `main.ts` waits for "Mobile" on this page, so that name has to equal
 * `lastText.home` there. The list is cut after the third bill to make two rows, and a seventh bill
 * would make the second row's tiles narrower.
 */
const bills = [
  { name: 'Mobile' },
  { name: 'Electricity', due: '₹2,086' },
  { name: 'Gas' },
  { name: 'Water' },
  { name: 'Broadband', due: '₹869' },
  { name: 'FASTag' },
];

/**
 * Cards are keyed by `text`, which has to be unique within a group. Titles may repeat, as "Ravi
 * Menon" does.
 */
const groups = [
  [
    { title: 'Meera Iyer', text: '25 Dec' },
    { title: 'Ravi Menon', text: '21 Dec · Pending' },
    { title: 'Ravi Menon', text: '18 Dec' },
  ],
  [{ title: 'Bank accounts', text: 'Check your balance' }],
];

function HomePage() {
  // Until the fonts are ready the page has no text at all, so the time until a text is painted
  // includes this wait.
  if (!useAppFonts()) {
    return null;
  }
  return (
    <ScrollView
      contentContainerStyle={styles.page}
      refreshControl={<RefreshControl refreshing={false} onRefresh={() => undefined} />}
    >
      <View style={styles.bar}>
        <View>
          <Text style={styles.barTitle}>Kavora</Text>
          <Text style={styles.text}>Hello, Asha</Text>
        </View>
        <TouchableOpacity role="button" onPress={() => undefined}>
          <Code size={24} color={tesselPalette.color_secondary_500} />
        </TouchableOpacity>
      </View>
      <TouchableOpacity role="button" style={styles.scanner} onPress={() => undefined}>
        <Code size={164} color={tesselPalette.white} />
        <Text style={styles.scannerText}>Scan any QR to pay</Text>
        <TouchableOpacity role="button" style={styles.scannerButton} onPress={() => undefined}>
          <Text style={styles.title}>Pay a contact</Text>
        </TouchableOpacity>
      </TouchableOpacity>
      <TouchableOpacity role="button" onPress={() => undefined}>
        <Text style={styles.title}>Activate UPI Lite</Text>
      </TouchableOpacity>
      <Tiles tiles={people.map((name) => ({ name }))} />
      <Text style={styles.heading}>Bills and recharges</Text>
      <Tiles tiles={bills.slice(0, 3)} />
      <Tiles tiles={bills.slice(3)} />
      <Text style={styles.heading}>Last payments</Text>
      {groups.map((cards, index) => (
        <View key={index} style={styles.group}>
          {cards.map(({ title, text }) => (
            <TouchableOpacity
              key={text}
              role="button"
              onPress={() => undefined}
              style={styles.card}
            >
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.text}>{text}</Text>
            </TouchableOpacity>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * The tiles of a row share its width equally. On a screen 360 wide, 320 remain inside the padding:
 * four tiles with three gaps of 13 get about 70 each, three tiles 98. Longer names are cut to one
 * line. Names serve as keys, so a row can't hold the same name twice.
 */
function Tiles({ tiles }: { tiles: readonly { name: string; due?: string }[] }) {
  return (
    <View style={styles.people}>
      {tiles.map(({ name, due }) => (
        <TouchableOpacity key={name} role="button" onPress={() => undefined} style={styles.person}>
          <View style={styles.avatar}>
            <Text style={styles.title}>{name[0]}</Text>
          </View>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          {due && <Text style={styles.text}>{due}</Text>}
        </TouchableOpacity>
      ))}
    </View>
  );
}

/**
 * The path is drawn in a square of 24 units and scaled to `size`, and the stroke grows with it:
 * 1.5 at size 24, but 10.25 at size 164.
 */
function Code({ size, color }: { size: number; color: string }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path
        d="M4 8.5V4h4.5M15.5 4H20v4.5M20 15.5V20h-4.5M8.5 20H4v-4.5M8 8h3v3H8zM14 8h2v3h-2zM8 14h3v2H8z"
        stroke={color}
        strokeWidth={1.5}
        fill="none"
      />
    </Svg>
  );
}

/**
 * Its single item passes through a list, an animated view and an SVG, so even this start includes
 * the first use of those libraries.
 */
function EmptyPage() {
  return (
    <FlatList
      data={['Empty page']}
      renderItem={({ item }) => (
        <Animated.View>
          <Text>{item}</Text>
          <Svg width={24} height={24}>
            <Path d="M4 12h16" stroke="black" />
          </Svg>
        </Animated.View>
      )}
    />
  );
}

/**
 * Both wrappers with `styles.screen` need its `flex: 1` to hand the full height down to the
 * navigator. The home page draws its own bar, so only the empty page shows the navigator's header.
 */
function App() {
  return (
    <SafeAreaProvider>
      <SafeAreaView style={styles.screen}>
        <Provider store={store}>
          <GestureHandlerRootView style={styles.screen}>
            <NavigationContainer>
              <Stack.Navigator screenOptions={{ headerShown: isEmpty }}>
                <Stack.Screen name="home" component={isEmpty ? EmptyPage : HomePage} />
              </Stack.Navigator>
            </NavigationContainer>
          </GestureHandlerRootView>
        </Provider>
      </SafeAreaView>
    </SafeAreaProvider>
  );
}

/**
 * Where a typography token is spread, the color comes after it and wins if the token has one too.
 * `page` uses `flexGrow`, so short content fills the screen and long content can still scroll.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { flexGrow: 1, backgroundColor: tesselPalette.color_gray_50 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 64,
    paddingHorizontal: 20,
  },
  barTitle: { ...tesselTypoGraphy.body1.medium, color: tesselPalette.color_gray_800 },
  heading: {
    ...tesselTypoGraphy.heading5.bold,
    paddingHorizontal: 20,
    paddingBottom: 8,
    color: tesselPalette.color_gray_800,
  },
  scanner: {
    alignItems: 'center',
    justifyContent: 'space-between',
    alignSelf: 'center',
    width: 328,
    height: 328,
    marginVertical: 8,
    padding: 16,
    borderRadius: 20,
    backgroundImage: 'linear-gradient(180deg, #3019BE, #4541FD)',
  },
  scannerText: { ...tesselTypoGraphy.body1.regular, color: tesselPalette.white },
  scannerButton: {
    paddingVertical: 12,
    paddingHorizontal: 20,
    borderRadius: 8,
    backgroundColor: tesselPalette.white,
  },
  people: { flexDirection: 'row', gap: 13, paddingVertical: 20, paddingHorizontal: 20 },
  person: { flex: 1, alignItems: 'center', gap: 4 },
  avatar: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 8,
    backgroundColor: tesselPalette.color_gray_200,
  },
  name: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_800 },
  group: { gap: 12, paddingTop: 8, paddingHorizontal: 20, paddingBottom: 20 },
  card: {
    gap: 4,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: tesselPalette.color_gray_200,
    backgroundColor: tesselPalette.white,
  },
  title: { ...tesselTypoGraphy.body1.semibold, color: tesselPalette.color_gray_800 },
  text: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_500 },
});

// Loading begins before the first render, which shortens the wait in `HomePage`. The empty page
// doesn't ask for fonts.
if (!isEmpty) {
  loadAppFonts();
}
// This comes last, because rendering reads `store` and `styles`, which must have their values by
// then.
registerRootComponent(App);

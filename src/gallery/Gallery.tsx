import { NavigationContainer, type LinkingOptions } from '@react-navigation/native';
import { createStackNavigator, type StackScreenProps } from '@react-navigation/stack';
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { animateFromRight } from '@/designsystem/animation/screenTransitions';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { galleryGroups } from './entries';
import type { GalleryEntry, GalleryGroup } from './GalleryEntry';
import { GroupPage } from './GroupPage';

/** The screens of the gallery's navigator. Their parameters are also in the page's address. */
type GalleryRoutes = {
  Groups: undefined;
  Group: { gallery: string };
  /** A view that covers the screen. */
  Entry: { gallery: string; entry: string };
};

const Stack = createStackNavigator<GalleryRoutes>();

/**
 * Shows the app's views in all their kinds and states, with the server records that they are drawn
 * from.
 */
export function Gallery({ onClose }: { onClose: () => void }) {
  return (
    <NavigationContainer linking={galleryLinking} documentTitle={{ enabled: false }}>
      <Stack.Navigator
        screenOptions={{
          animation: 'slide_from_right',
          cardStyleInterpolator: animateFromRight,
          cardStyle: { backgroundColor: tesselPalette.color_gray_50 },
          headerTitleStyle: tesselTypoGraphy.subtitle1.semibold,
          headerTintColor: tesselPalette.color_gray_800,
          headerBackButtonDisplayMode: 'minimal',
        }}
      >
        <Stack.Screen name="Groups" options={{ title: 'Views' }}>
          {({ navigation }) => (
            <GroupsPage
              onOpen={(gallery) => navigation.navigate('Group', { gallery })}
              onClose={onClose}
            />
          )}
        </Stack.Screen>
        <Stack.Screen
          name="Group"
          options={({ route }) => ({ title: findGroup(route.params)?.title })}
        >
          {({ navigation, route }) => (
            <GroupPage
              entries={findGroup(route.params)?.entries ?? []}
              onOpen={(entry) => navigation.navigate('Entry', { ...route.params, entry })}
            />
          )}
        </Stack.Screen>
        <Stack.Screen
          name="Entry"
          component={EntryScreen}
          options={{ presentation: 'transparentModal', headerShown: false }}
        />
      </Stack.Navigator>
    </NavigationContainer>
  );
}

function EntryScreen({ route }: StackScreenProps<GalleryRoutes, 'Entry'>) {
  return findEntry(route.params)?.draw();
}

interface GroupsPageProps {
  onOpen: (groupId: string) => void;
  onClose: () => void;
}

function GroupsPage({ onOpen, onClose }: GroupsPageProps) {
  return (
    <ScrollView style={StyleSheet.absoluteFill} contentContainerStyle={styles.page}>
      {galleryGroups.map(({ id, title, entries }) => (
        <Pressable key={id} role="link" style={styles.row} onPress={() => onOpen(id)}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.count}>{entries.length}</Text>
        </Pressable>
      ))}
      <Pressable role="button" style={styles.close} onPress={onClose}>
        <Text style={styles.closeText}>Close the gallery</Text>
      </Pressable>
    </ScrollView>
  );
}

function findGroup({ gallery }: { gallery: string }): GalleryGroup | undefined {
  return galleryGroups.find(({ id }) => id === gallery);
}

function findEntry(params: GalleryRoutes['Entry']): GalleryEntry | undefined {
  return findGroup(params)?.entries.find(({ name }) => name === params.entry);
}

/**
 * In the browser, the page's address says what is shown. `?gallery=buttons` opens a group, and
 * `?gallery=sheets&entry=` followed by a name opens a sheet.
 */
const galleryLinking: LinkingOptions<GalleryRoutes> = {
  prefixes: [],
  getStateFromPath: (path) => {
    const query = new URLSearchParams(path.split('?')[1]);
    const gallery = query.get('gallery') ?? '';
    const entry = query.get('entry') ?? '';
    const routes = [
      { name: 'Groups' },
      findGroup({ gallery }) && { name: 'Group', params: { gallery } },
      findEntry({ gallery, entry }) && { name: 'Entry', params: { gallery, entry } },
    ];
    return { routes: routes.filter((route) => route !== undefined) };
  },
  getPathFromState: ({ routes, index = routes.length - 1 }) => {
    const query = new URLSearchParams(location.search);
    query.delete('entry');
    Object.entries({ gallery: '', ...routes[index]?.params }).forEach(([name, value]) =>
      query.set(name, value),
    );
    return `${location.pathname}?${query}`;
  },
};

const styles = StyleSheet.create({
  page: { padding: 16, gap: 8 },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    minHeight: 48,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: tesselPalette.white,
  },
  title: { ...tesselTypoGraphy.body1.medium, color: tesselPalette.color_gray_800 },
  count: { ...tesselTypoGraphy.body2.regular, color: tesselPalette.color_gray_500 },
  close: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  closeText: { ...tesselTypoGraphy.body2.semibold, color: tesselPalette.color_secondary_500 },
});

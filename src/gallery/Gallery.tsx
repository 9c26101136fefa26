import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator, type StackScreenProps } from '@react-navigation/stack';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { tesselTypoGraphy } from '@/designsystem/tokens/tesselTypoGraphy';
import { animateFromRight } from '@/designsystem/transitions/animateFromRight';
import { galleryLinking } from './galleryLinking';
import { findEntry, findGroup, type GalleryRoutes } from './GalleryRoutes';
import { GroupPage } from './GroupPage';
import { GroupsPage } from './GroupsPage';

const Stack = createStackNavigator<GalleryRoutes>();

/** Every view of the design system in all its kinds and states, each beside its server record. */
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

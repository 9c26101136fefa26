import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';
import { HeadlessCheck } from '@/app/HeadlessCheck';
import '@/app/features';
import { startProcess } from '@/app/startup/startProcess';
import { hasForgotten } from '@/app/store/store';
import { database } from '@/db/database';
import { loadAppFonts } from '@/platform/assets/useAppFonts';
import { beginToFindSession } from '@/session/findSession';
import { expo as manifest } from './app.json';

// The first drawing needs who the user is, the page that they see and its letters.
beginToFindSession(hasForgotten);
loadAppFonts();

database.open();
startProcess();
// The phone starts the app by the name in its manifest, browsers and Expo's own shell by another.
AppRegistry.registerComponent(manifest.name, () => HeadlessCheck);
registerRootComponent(HeadlessCheck);

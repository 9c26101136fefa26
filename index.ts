import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';
import '@/app/features';
import { HeadlessCheck } from '@/app/HeadlessCheck';
import { startProcess } from '@/app/startProcess';
import { hadUnfinishedCleanup } from '@/app/store';
import { database } from '@/db/database';
import { loadAppFonts } from '@/platform/assets/fonts';
import { beginToFindSession } from '@/session/sessionStorage';
import { expo as manifest } from './app.json';

// The first drawing needs who the user is, the page that they see and its letters.
beginToFindSession(hadUnfinishedCleanup);
loadAppFonts();

database.open();
startProcess();
// The phone starts the app by the name in its manifest, browsers and Expo's own shell by another.
AppRegistry.registerComponent(manifest.name, () => HeadlessCheck);
registerRootComponent(HeadlessCheck);

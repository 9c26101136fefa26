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

// The first frame needs the session, the stored pages and the fonts, so loading them begins first.
beginToFindSession(hadUnfinishedCleanup);
loadAppFonts();

database.open();
startProcess();
// Phones start the app by the name in its manifest. Browsers and Expo's client use the name that
// `registerRootComponent` registers.
AppRegistry.registerComponent(manifest.name, () => HeadlessCheck);
registerRootComponent(HeadlessCheck);

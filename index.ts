import { registerRootComponent } from 'expo';
import { AppRegistry } from 'react-native';

import { expo as manifest } from './app.json';

import { HeadlessCheck } from '@/app/HeadlessCheck';
import { startProcess } from '@/app/startup/startProcess';
import { database } from '@/db/database';

// The first page may be in it.
database.open();
startProcess();
// The phone starts the app by the name in its manifest, browsers and Expo's own shell by another.
AppRegistry.registerComponent(manifest.name, () => HeadlessCheck);
registerRootComponent(HeadlessCheck);

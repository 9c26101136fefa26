import type { InitialState } from '@react-navigation/native';

import './features';
import { NavigationComponent } from './navigator/NavigationComponent';
import { useHardwareBackKey } from './navigator/useHardwareBackKey';

/** The app's own screens, and what holds for all of them. */
export function Pages({ initialState }: { initialState?: InitialState }) {
  useHardwareBackKey();
  return <NavigationComponent initialState={initialState} />;
}

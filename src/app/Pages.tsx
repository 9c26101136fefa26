import type { InitialState } from '@react-navigation/native';
import './features';
import { useEntryEffect } from '@/launch/useEntryEffect';
import { useRouteResolver } from '@/launch/useRouteResolver';
import { useSIMStateDetector } from '@/platform/device/useSIMStateDetector';
import { NavigationComponent } from './navigator/NavigationComponent';
import { useHardwareBackKey } from './navigator/useHardwareBackKey';

/** The app's own screens, and what holds for all of them. */
export function Pages({ initialState }: { initialState?: InitialState }) {
  useHardwareBackKey();
  useEntryEffect();
  useSIMStateDetector();
  const onReady = useRouteResolver();
  return <NavigationComponent initialState={initialState} onReady={onReady} />;
}

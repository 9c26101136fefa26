import type { ParamListBase } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';

/** The root stack: every screen of the app is one of its routes. */
export const Stack = createStackNavigator<ParamListBase>();

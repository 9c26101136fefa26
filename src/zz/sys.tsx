/*
 * Reads the platform once, when the module loads, and renders it beside a zero.
 */
import { useState } from 'react';
import { Platform, Text } from 'react-native';
export const sys = Platform.OS;
export function Comp() { const [n] = useState(0); return <Text>{sys} {n}</Text>; }

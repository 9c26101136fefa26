import { runningSystem } from './simulated/runningSystem';

/**
 * The simulated phone's system. In a browser, React Native's `Platform.OS` is "web", so the app
 * would skip all its steps for Android and iOS.
 */
export const systemName: string = runningSystem();

import { runningSystem } from './simulated/runningSystem';

/** In a browser, React Native's `Platform.OS` is "web", which matches none of the app's conditions. */
export const systemName: string = runningSystem();

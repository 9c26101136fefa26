import { screenInsets } from '@/native/simulated/runningSystem';

export const statusBarHeight = screenInsets.top;

import { screenInsets } from '@/native/simulated/screenInsets';

export const statusBarHeight = screenInsets.top;

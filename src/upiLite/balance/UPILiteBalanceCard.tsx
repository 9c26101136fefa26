import type { Action } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';

/** The wallet on home, in the profile and where it is managed. */
export const UPILiteBalanceCard = (_: RichCard & { cardAction?: Action }) => null;

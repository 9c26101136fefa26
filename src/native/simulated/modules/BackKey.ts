/*
 * Defines a module without state or calls, which can still raise events.
 */
import { defineModule } from '../defineModule';

export const backKey = defineModule('BackKey', { calls: () => ({}) });

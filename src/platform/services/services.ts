import { createRegistry } from './createRegistry';

import type { Attributes } from '@/native/contracts/analyticsServices';
import type { BottomTabConfig } from '@/platform/remoteConfig/defaults/BottomTabConfig';

/** What lower layers call in upper ones, by name; each owner registers its own as it loads. */
export interface Services {
  /** Tracks an event with the engagement service. */
  sendEvents: (name: string, attributes: Attributes) => void;
  /** Tells the analytics services who the user is. */
  setInitialProperties: (userId: string, properties: Attributes) => Promise<void>;
  /** Reports a step of the on-device wallet. */
  triggerUPILiteGenericEvent: (eventName: string, params: Attributes) => void;
  /** Puts other bottom tabs in force; raises an error for a configuration without tabs. */
  updateBottomTabConfig: (config: BottomTabConfig) => void;
}

export const services = createRegistry<Services>();

/*
 * Holds the settings of the in-app update banner: a switch, two limits and the icon, title and
 * button text for each stage. The built-in settings have the switch off.
 */
import { staticImage } from '@/platform/constants/staticImage';
import { deepFreeze } from './deepFreeze';

/** The banner of one stage of an update. */
export interface InAppUpdateResource {
  readonly icon: string;
  readonly title: string;
  readonly cta: string;
}

export interface InAppUpdateConfig {
  readonly isEnabled: boolean;
  readonly stalenessThresholdDays: number;
  readonly minimumVersion: number;
  /**
   * All three stages are required, so an object of this type cannot replace the banner of just one
   * stage; it has to repeat the other two.
   */
  readonly resources: {
    readonly available: InAppUpdateResource;
    readonly downloading: InAppUpdateResource;
    readonly downloaded: InAppUpdateResource;
  };
}

export const DefaultInAppUpdateConfig: InAppUpdateConfig = deepFreeze({
  isEnabled: false,
  stalenessThresholdDays: 7,
  minimumVersion: 70,
  resources: {
    available: {
      icon: staticImage('app/in_app_update_available.png'),
      title: 'New version available!',
      cta: 'Update app',
    },
    downloading: {
      icon: staticImage('app/in_app_update_downloading.png'),
      title: 'Downloading new version...',
      cta: '',
    },
    downloaded: {
      icon: staticImage('app/in_app_update_downloaded.png'),
      title: 'Download complete!',
      cta: 'Install app',
    },
  },
});

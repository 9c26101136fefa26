export type PermissionResult = 'granted' | 'denied' | 'blocked' | 'unavailable' | 'limited';

/**
 * Runtime permissions. Their names are those of the system, such as "android.permission.CAMERA".
 */
export interface Permissions {
  check: (permission: string) => Promise<PermissionResult>;
  requestMultiple: (permissions: string[]) => Promise<Record<string, PermissionResult>>;
  /**
   * iOS: asks whether the app may show notifications. Only the first call asks the user. Later ones
   * return that answer.
   */
  requestNotifications: () => Promise<PermissionResult>;
}

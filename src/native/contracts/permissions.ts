export type PermissionResult = 'granted' | 'denied' | 'blocked' | 'unavailable' | 'limited';

/** Runtime permissions by their platform names. */
export interface Permissions {
  check: (permission: string) => Promise<PermissionResult>;
  requestMultiple: (permissions: string[]) => Promise<Record<string, PermissionResult>>;
  /** iOS: may the app show notifications? The user is asked once; later calls give that answer. */
  requestNotifications: () => Promise<PermissionResult>;
}

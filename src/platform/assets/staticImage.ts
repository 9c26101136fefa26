import { CLOUD_STORAGE_ORIGIN, STATIC_ASSET_ORIGIN } from '@/platform/settings/buildSettings';

/** Full address of a picture on the static-asset host. */
export function staticImage(path: string): string {
  return `${STATIC_ASSET_ORIGIN}/kv-payments/images/${path}`;
}

/** Full address of a picture on the public cloud-storage host. */
export function cloudImage(path: string): string {
  return `${CLOUD_STORAGE_ORIGIN}/ob-p-kv-payments-app-assets/images/${path}`;
}

import { usePlatformSafeArea } from '@/platform/system/insets';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';

/** A sheet that leads to the system settings, the only place where photos can be allowed again. */
export function PhotoPermissionSheet({ onClose }: { onClose: () => void }) {
  const { insets } = usePlatformSafeArea();
  return (
    <ErrorCardSheet isVisible onClose={onClose} card={settingsCard(onClose, {}, insets.bottom)} />
  );
}

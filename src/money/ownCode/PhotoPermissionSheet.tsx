import { settingsCard } from '@/money/scan/scanErrorCards';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';

/** Leads to the system's settings, the one place where photos can be allowed again. */
export function PhotoPermissionSheet({ onClose }: { onClose: () => void }) {
  const { insets } = usePlatformSafeArea();
  return (
    <ErrorCardSheet isVisible onClose={onClose} card={settingsCard(onClose, {}, insets.bottom)} />
  );
}

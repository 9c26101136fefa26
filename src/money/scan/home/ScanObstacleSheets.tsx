/*
 * Turns a single obstacle into at most one visible sheet. Both sheets stay mounted, and only
 * `isVisible` switches between them.
 */
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';
import { invalidCodeCard } from '../scanErrorCards';
import type { QrFailureReason } from '../useQRScanner';

/** Why a scan has failed or can't start. */
export type ScanObstacle = QrFailureReason | 'CAMERA_BLOCKED';

interface Props {
  /**
   * Undefined while nothing is wrong, which hides both sheets.
   */
  obstacle?: ScanObstacle;
  onClose: () => void;
}

/** A sheet that tells the user why nothing was scanned. */
export function ScanObstacleSheets({ obstacle, onClose }: Props) {
  // Every other obstacle is a reason why a code failed, such as `unrecognized_format`. These share
  // one sheet, and the reason goes into its tracking.
  const isBlocked = obstacle === 'CAMERA_BLOCKED';
  return (
    <>
      <ErrorCardSheet isVisible={isBlocked} onClose={onClose} card={settingsCard(onClose)} />
      <ErrorCardSheet
        isVisible={obstacle !== undefined && !isBlocked}
        onClose={onClose}
        card={invalidCodeCard(onClose, 'Try again')}
        tracking={{ ck: 'qr_scan_failed_bs_load', failure_reason: obstacle }}
      />
    </>
  );
}

import { useState } from 'react';
import type { OwnCodeDetails } from '@/network/wire/action';
import { findOwnCodePicture, type CardPurpose } from './ownCodePicture';

interface Request {
  purpose: CardPurpose;
  /** True until the card has been captured. */
  isLoading: boolean;
}

/**
 * Saves or shares the user's own code as a picture. While `isReadyToDownload` or `isreadyToShareQR`
 * is true, the caller has to render what `downloadQR` or `shareQR` returns. That view does the
 * work, and stops if it's unmounted.
 */
export function useQR() {
  const [request, setRequest] = useState<Request>();
  const [showPermissionsSheet, setShowPermissionsSheet] = useState(false);

  const OwnCodeRequest = findOwnCodePicture();

  const startFor = (purpose: CardPurpose) => () =>
    setRequest((running) => running ?? { purpose, isLoading: true });
  const drawFor = (purpose: CardPurpose) => (details: OwnCodeDetails) =>
    OwnCodeRequest && (
      <OwnCodeRequest
        purpose={purpose}
        details={details}
        onPermission={(isBlocked) => setShowPermissionsSheet(isBlocked)}
        onCaptured={() => setRequest({ purpose, isLoading: false })}
        onEnd={() => setRequest(undefined)}
      />
    );
  const isReadyToDownload = request?.purpose === 'DOWNLOAD';
  const isreadyToShareQR = request?.purpose === 'SHARE';
  return {
    startDownloading: startFor('DOWNLOAD'),
    isReadyToDownload,
    downloadLoading: isReadyToDownload && request.isLoading,
    downloadQR: drawFor('DOWNLOAD'),

    startSharing: startFor('SHARE'),
    isreadyToShareQR,
    shareLoading: isreadyToShareQR && request.isLoading,
    shareQR: drawFor('SHARE'),

    showPermissionsSheet,
    setShowPermissionsSheet,
  };
}

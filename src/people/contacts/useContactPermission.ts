import { useEffect, useEffectEvent, useState } from 'react';
import { useSelector } from 'react-redux';
import { onReturnToApp, usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { isIOS } from '@/platform/system/platform';
import { getContactSliceState } from './ContactsSlice';
import { useContacts } from './useContacts';

/** Asks for the phone's contacts, and loads them as soon as the app may read them. */
export function useContactPermission() {
  const [hasCheckedForPermission, setHasCheckedForPermission] = useState(false);
  const [isFetchingContacts, setIsFetchingContacts] = useState(true);
  const [showPermissionsSheet, setShowPermissionsSheet] = useState(false);
  const hideSheet = () => setShowPermissionsSheet(false);

  const { hasPermission, requestPermission, handleSettingsListener } = usePermissionHandler(
    'READ_CONTACTS',
    {
      granted: hideSheet,
      limited: hideSheet,
      denied: hideSheet,
      unavailable: hideSheet,
      blocked: () => {
        handleSettingsListener();
        setShowPermissionsSheet(true);
      },
    },
    undefined,
    () => setHasCheckedForPermission(true),
    // There people may share some of their contacts only.
    isIOS,
  );

  const fetchContactWithVpa = useSelector(getContactSliceState);
  const { fetchAndStoreContacts } = useContacts(
    () => setIsFetchingContacts(false),
    fetchTxnLedgerUpdateConfig().enableP2PLedger,
    fetchContactWithVpa,
  );
  const load = useEffectEvent(fetchAndStoreContacts);
  useEffect(() => {
    if (!hasPermission) {
      return undefined;
    }
    load();
    // Whoever misses somebody here adds them to the phone book, and comes back.
    return onReturnToApp(() => load());
  }, [hasPermission, fetchContactWithVpa]);

  return {
    hasPermission,
    hasCheckedForPermission,
    isFetchingContacts,
    showPermissionsSheet,
    onAllowPermissionPress: requestPermission,
    onPermissionsBottomSheetClose: hideSheet,
    requestPermission,
  };
}

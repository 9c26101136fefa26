import { useEffect, useEffectEvent, useState } from 'react';
import { useSelector } from 'react-redux';
import { onReturnToApp, usePermissionHandler } from '@/platform/permissions/usePermissionHandler';
import { fetchTxnLedgerUpdateConfig } from '@/platform/remoteConfig/getters';
import { isIOS } from '@/platform/system/platform';
import { getContactSliceState } from './ContactsSlice';
import { useContacts } from './useContacts';

/** Asks for the permission to read the phone's contacts, and loads them once it is granted. */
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
    // On iOS, users may share only some of their contacts.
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
    // The user may leave the app to add a missing person to the phone book, and then come back.
    return onReturnToApp(() => load());
  }, [hasPermission, fetchContactWithVpa]);

  return {
    hasPermission,
    hasCheckedForPermission,
    isFetchingContacts,
    showPermissionsSheet,
    onAllowPermissionPress: requestPermission,
    onPermissionsBottomSheetClose: () => {
      hideSheet();
      handleSettingsListener(false);
    },
    requestPermission,
  };
}

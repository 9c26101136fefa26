import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getContacts } from '@/contacts/ContactsSlice';
import { useContactPermission } from '@/contacts/useContactPermission';
import { useContactSyncPolling } from '@/contacts/useContactSyncPolling';
import { StoreLine, StoreSection } from './StoreSection';

export function ContactsSection() {
  const { contacts } = useSelector(getContacts);
  const { onAllowPermissionPress } = useContactPermission();
  const [visits, setVisits] = useState(0);
  return (
    <StoreSection
      title="Contacts"
      buttons={{
        'Allow contacts': onAllowPermissionPress,
        'Who can be invited': () => setVisits(visits + 1),
      }}
    >
      <StoreLine>{contacts.size} loaded</StoreLine>
      {visits > 0 && <Invitable key={visits} />}
    </StoreSection>
  );
}

/** Works for as long as it is shown, as the picker's list does. */
function Invitable() {
  const { whitelistedContacts, isLoading } = useContactSyncPolling(true);
  const names = whitelistedContacts.map(({ displayName }) => displayName).join(', ');
  return <StoreLine>Can be invited: {isLoading ? 'Loading' : names || 'nobody'}</StoreLine>;
}

import { StoreLine, StoreSection } from './StoreSection';

export function ContactsSection() {
  return (
    <StoreSection title="Contacts" buttons={{}}>
      <StoreLine>Empty</StoreLine>
    </StoreSection>
  );
}

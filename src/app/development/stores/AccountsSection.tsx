import { StoreLine, StoreSection } from './StoreSection';

export function AccountsSection() {
  return (
    <StoreSection title="Accounts" buttons={{}}>
      <StoreLine>Empty</StoreLine>
    </StoreSection>
  );
}

import { StoreLine, StoreSection } from './StoreSection';

export function PayeesSection() {
  return (
    <StoreSection title="Payees" buttons={{}}>
      <StoreLine>Empty</StoreLine>
    </StoreSection>
  );
}

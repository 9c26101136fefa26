import { StoreLine, StoreSection } from './StoreSection';

export function LedgerSection() {
  return (
    <StoreSection title="Ledger" buttons={{}}>
      <StoreLine>Empty</StoreLine>
    </StoreSection>
  );
}

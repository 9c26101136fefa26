import type { ReactElement } from 'react';
import type { WidgetProps } from '@/network/wire/widget';
import { ContactsSection } from './ContactsSection';
import { PayeesSection } from './PayeesSection';

const sections = {
  PAYEES: PayeesSection,
  CONTACTS: ContactsSection,
} satisfies Record<string, () => ReactElement>;

/** Which of the app's stores the widget shows. */
export interface DevStoreData {
  store: keyof typeof sections;
}

/** Shows a store that no screen reads yet, and calls what screens will call. */
export function DevStoreWidget({ widgetData }: WidgetProps<DevStoreData>) {
  const Section = sections[widgetData.store];
  return <Section />;
}

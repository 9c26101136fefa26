import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { SimSelectionData } from '@/network/wire/widget';
import { operatorLogo, SimSelectionCard, SimSelectionWidget } from './SimSelectionWidget';

const choice: SimSelectionData = {
  autoSelectSingleSim: true,
  submitButton: {
    value: { title: 'Continue', buttonViewType: 'SOLID' },
    action: { type: 'KVUPI__SIM_BINDING' },
  },
};

const card = (name: string, title: string, more?: object): GalleryEntry => ({
  name,
  draw: () => (
    <SimSelectionCard
      option={{ id: '0', title, disabled: false, ...more }}
      icon={operatorLogo(title)}
      selected={name.includes('chosen')}
      onToggle={() => undefined}
    />
  ),
});

export const gallery: GalleryEntry[] = [
  {
    name: "The phone's SIM cards",
    record: choice,
    draw: () => <SimSelectionWidget widgetData={choice} />,
  },
  ...['AIRTEL', 'JIO', 'VI', 'BSNL', 'MTNL', 'SIM 1'].map((title) =>
    card(`SIM card of ${title}`, title),
  ),
  card('SIM card, chosen', 'JIO', { subtitle: '+919876543210' }),
  card('Empty slot', 'DummySIM', { disabled: true }),
];

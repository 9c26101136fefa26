import { settingsCard } from '@/money/scan/scanErrorCards';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';

interface Props {
  isVisible: boolean;
  onClose: () => void;
}

/** Leads to the system's settings, where a blocked permission can be granted. */
export const SettingsSheet = ({ isVisible, onClose }: Props) => (
  <ErrorCardSheet
    isVisible={isVisible}
    onClose={onClose}
    card={settingsCard(onClose, {}, 0)}
    backdropColor="rgba(71, 84, 103, 0.8)"
  />
);

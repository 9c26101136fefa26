import { settingsCard } from '@/money/scan/scanErrorCards';
import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';

interface Props {
  isVisible: boolean;
  onClose: () => void;
}

/** A sheet that leads to the system's settings, where the user can grant a blocked permission. */
export const SettingsSheet = ({ isVisible, onClose }: Props) => (
  <ErrorCardSheet
    isVisible={isVisible}
    onClose={onClose}
    card={settingsCard(onClose, {}, 0)}
    backdropColor="rgba(71, 84, 103, 0.8)"
  />
);

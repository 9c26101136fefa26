import { ErrorCardSheet } from '@/serverPages/actions/errorScreens/ErrorCardSheet';
import { settingsCard } from '@/serverPages/actions/errorScreens/settingsCard';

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

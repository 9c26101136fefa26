import type { PropsWithChildren } from 'react';
import { Modal } from 'react-native';

export interface PageLayerProps extends PropsWithChildren {
  label: string;
  /** Called for the back key, and for Escape in a browser. */
  onLeave: () => void;
}

/** Shows a page on top of the whole app, including its sheets. */
export const PageLayer = ({ label, onLeave, children }: PageLayerProps) => (
  <Modal
    aria-label={label}
    animationType="none"
    statusBarTranslucent
    navigationBarTranslucent
    onRequestClose={onLeave}
  >
    {children}
  </Modal>
);

import type { PropsWithChildren } from 'react';
import { Modal } from 'react-native';

export interface PageLayerProps extends PropsWithChildren {
  label: string;
  /** The back key, or Escape in a browser. */
  onLeave: () => void;
}

/** Lays a page over the whole app, its sheets included. */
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

interface Props {
  isVisible: boolean;
  onClose: () => void;
}

/** Leads to the system's settings, where a blocked permission can be granted. */
export function SettingsSheet(_props: Props) {
  return null;
}

import type { MPINPageTypes } from '@/navigation/MPINPageTypes';

/** How reports name the PIN pages. */
export const MPINPageTrackingData: Record<MPINPageTypes, { pn: string; pgid: string }> = {
  SetMPINPage: { pn: 'UPISetAppPin', pgid: 'kvupi-dynam-x995' },
  EnterMPINPage: { pn: '', pgid: '' },
  ConfirmMPINPage: { pn: 'UPIConfirmAppPin', pgid: 'kvupi-dynam-x996' },
  OldMPINPage: { pn: 'OldAppPin', pgid: 'kvupi-dynam-x997' },
  ResetMPINPage: { pn: 'NewAppPin', pgid: 'kvupi-dynam-x998' },
};

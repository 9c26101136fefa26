/** Click keys of buttons that the app builds itself. */
export const TrackingConstants = {
  SET_UPI_PIN_CLICKED: 'SetUPIPinClicked',
  CONFIRM_BTN_CLICKED: 'ConfirmClicked',
  LINK_UPI_ACCOUNT: 'LinkUPIAccClicked',
} as const;

export type TrackingConstants = (typeof TrackingConstants)[keyof typeof TrackingConstants];

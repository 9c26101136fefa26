/*
 * Reports to analytics what happens at the home scanner: taps, answers to the camera permission
 * and unreadable codes. The exported functions choose type, name, sinks and parameters, then go
 * through `send`, which hands them to `EventManager`.
 */
import { EventManager, type AnalyticsSink } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';

/** What was tapped to open the full-screen scanner. */
export const TapToScanClicked = {
  SCANNER: 'scanner',
  COMPRESSED_SCANNER: 'compressed sticky scanner',
} as const;
/**
 * The union of the values, not of the keys: `'scanner' | 'compressed sticky scanner'`. The value
 * itself is sent as `CTA_type`, so changing one changes what is reported.
 */
export type TapToScanClicked = (typeof TapToScanClicked)[keyof typeof TapToScanClicked];

/** The buttons over the live picture. */
export const TapToScanAction = {
  FLASHLIGHT: 'flashlight',
  GALLERY_UPLOAD: 'gallery upload',
} as const;
export type TapToScanAction = (typeof TapToScanAction)[keyof typeof TapToScanAction];

const { ACTION_CLICKED, WIDGET_VIEW, TRANSACTION_EVENT } = CLIENT_EVENT_TYPE;

export function tapToScanEvent(clicked: TapToScanClicked): void {
  send(ACTION_CLICKED, 'plt_home_scanner_clicked_wd_it', ['MoEngage', 'Relic'], {
    en: 'plt_home_scanner_clicked_wd_it',
    ...widget('Body_Widget'),
    ck: 'plt_home_scanner_clicked',
    CTA_type: clicked,
  });
}

export function scanActionEvent(action: TapToScanAction): void {
  send(WIDGET_VIEW, 'plt_home_scan_actions_clicked_wd_it', ['MoEngage'], {
    en: 'plt_home_UPI_actions_clicked_it',
    ...widget('Body_Widget'),
    ck: 'plt_home_UPI_actions_clicked',
    CTA_type: action,
  });
}

/**
 * Blocked and denied both arrive as `deny`; the reports can't tell them apart.
 */
export const deviceCamBlockedEvent = () => cameraPermissionEvent('deny');
export const deviceCamDeniedEvent = () => cameraPermissionEvent('deny');
export const deviceCamGratedEvent = () => cameraPermissionEvent('allow');

function cameraPermissionEvent(answer: 'allow' | 'deny'): void {
  send(ACTION_CLICKED, 'allowCameraPermission_wd_it', ['Relic'], {
    en: 'allowCameraPermission_wd_it',
    ...widget('Bottomsheet_Widget'),
    pn: 'Scanner',
    ck: 'allowCameraPermission',
    cv: answer,
  });
}

/**
 * Goes out without `params`, so neither a widget nor the reason for the failure is reported.
 */
export function onQRDetectionFailedEvent(): void {
  send(TRANSACTION_EVENT, EVENT_TYPE.INVALID_QR_SCANNED, ['Relic']);
}

/**
 * Called anew for every report, so `iid` marks the single report, while `wn` keeps the plain name.
 */
const widget = (name: string) => ({ iid: `${name}-${newId()}`, wn: name });

function send(
  eventType: string,
  eventName: string,
  sinks: AnalyticsSink[],
  params?: Record<string, unknown>,
): void {
  EventManager.triggerGenericClientEvent({ eventType, eventName, params }, sinks);
}

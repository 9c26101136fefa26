/*
 * Sends the analytics events of the home page's scanner and of the scan-and-pay page. The home
 * page's functions have their services built in, while the two events that both pages share take
 * them as a parameter. Events about widgets get their common fields from `widget`.
 */
import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { MountTrackUtil, MountTriggerPoints } from '@/platform/analytics/TimeTracker';
import { newId } from '@/platform/chance';

const { BODY_WIDGET, BOTTOMSHEET_WIDGET } = WIDGET_NAME;

// The home page's scanner

/** The views that open the full-screen scanner when they are tapped. */
export const TapToScanClicked = {
  SCANNER: 'scanner',
  COMPRESSED_SCANNER: 'compressed sticky scanner',
} as const;
/**
 * The type shares its name with the object and is the union of its values, so callers can pass
 * `TapToScanClicked.SCANNER` or the plain text "scanner".
 */
export type TapToScanClicked = (typeof TapToScanClicked)[keyof typeof TapToScanClicked];

/** The buttons over the live picture. */
export const TapToScanAction = {
  FLASHLIGHT: 'flashlight',
  GALLERY_UPLOAD: 'gallery upload',
} as const;
export type TapToScanAction = (typeof TapToScanAction)[keyof typeof TapToScanAction];

export function tapToScanEvent(clicked: TapToScanClicked): void {
  reportEvent('ACTION_CLICKED', 'plt_home_scanner_clicked_wd_it', ['MoEngage', 'Relic'], {
    en: 'plt_home_scanner_clicked_wd_it',
    ...widget(BODY_WIDGET),
    ck: 'plt_home_scanner_clicked',
    CTA_type: clicked,
  });
}

export function scanActionEvent(action: TapToScanAction): void {
  reportEvent('WIDGET_VIEW', 'plt_home_scan_actions_clicked_wd_it', ['MoEngage'], {
    en: 'plt_home_UPI_actions_clicked_it',
    ...widget(BODY_WIDGET),
    ck: 'plt_home_UPI_actions_clicked',
    CTA_type: action,
  });
}

/**
 * A blocked and a denied camera send the same event, so the two can't be told apart in the data.
 */
export const deviceCamBlockedEvent = () => reportCameraPermission('deny', ['Relic']);
export const deviceCamDeniedEvent = () => reportCameraPermission('deny', ['Relic']);
export const deviceCamGratedEvent = () => reportCameraPermission('allow', ['Relic']);
export const onQRDetectionFailedEvent = () => reportInvalidCode(['Relic']);

// The scan-and-pay page

export function reportMount(): void {
  const { CAMERA_HOLDER_PAGE } = MountTriggerPoints;
  const isFirstTimeMount =
    MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount(CAMERA_HOLDER_PAGE);
  reportEvent('APP_PERF', EVENT_TYPE.CAMERA_HOLDER_PAGE_RENDER, ['Relic'], { isFirstTimeMount });
}

export function reportTapToScan(): void {
  reportEvent('ACTION_CLICKED', 'ScannerClicked_wd_it', ['Relic'], {
    en: 'ScannerClicked_wd_it',
    ...widget(BODY_WIDGET),
    ck: 'ScannerClicked',
  });
}

// Events of both pages. Each page sends them to its own analytics services.

export function reportCameraPermission(cv: 'allow' | 'deny', sinks: AnalyticsSink[]): void {
  // Only `cv` tells the user's answer; the other fields are the same for both answers, apart from
  // the new `iid`.
  reportEvent('ACTION_CLICKED', 'allowCameraPermission_wd_it', sinks, {
    en: 'allowCameraPermission_wd_it',
    ...widget(BOTTOMSHEET_WIDGET),
    pn: 'Scanner',
    ck: 'allowCameraPermission',
    cv,
  });
}

export function reportInvalidCode(sinks: AnalyticsSink[]): void {
  // The event carries no data of its own, so the text that was scanned isn't sent along.
  reportEvent('TRANSACTION', EVENT_TYPE.INVALID_QR_SCANNED, sinks);
}

/**
 * Each call makes a new `iid`, so it has to run once for every event. As a constant at the end of
 * the module, it can be used inside the functions above, but not while the module is still
 * loading.
 */
const widget = (name: string) => ({ iid: `${name}-${newId()}`, wn: name });

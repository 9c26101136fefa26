import { EventManager, type AnalyticsSink } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { MountTrackUtil, MountTriggerPoints } from '@/platform/analytics/TimeTracker';
import { newId } from '@/platform/chance';

const { ACTION_CLICKED, APP_PERF, TRANSACTION_EVENT } = CLIENT_EVENT_TYPE;

export function reportMount(): void {
  const { CAMERA_HOLDER_PAGE } = MountTriggerPoints;
  const isFirstTimeMount =
    MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount(CAMERA_HOLDER_PAGE);
  send(APP_PERF, EVENT_TYPE.CAMERA_HOLDER_PAGE_RENDER, ['Relic'], { isFirstTimeMount });
}

export function reportTapToScan(): void {
  send(ACTION_CLICKED, 'ScannerClicked_wd_it', ['Relic'], {
    en: 'ScannerClicked_wd_it',
    ...widget(WIDGET_NAME.BODY_WIDGET),
    ck: 'ScannerClicked',
  });
}

export function reportCameraPermission(answer: 'allow' | 'deny'): void {
  send(ACTION_CLICKED, 'allowCameraPermission_wd_it', ['Vurorov', 'Relic'], {
    en: 'allowCameraPermission_wd_it',
    ...widget(WIDGET_NAME.BOTTOMSHEET_WIDGET),
    pn: 'Scanner',
    ck: 'allowCameraPermission',
    cv: answer,
  });
}

export function reportInvalidCode(): void {
  send(TRANSACTION_EVENT, EVENT_TYPE.INVALID_QR_SCANNED, ['Relic', 'Vurorov']);
}

const widget = (name: string) => ({ iid: `${name}-${newId()}`, wn: name });

function send(
  eventType: string,
  eventName: string,
  sinks: AnalyticsSink[],
  params?: Record<string, unknown>,
): void {
  EventManager.triggerGenericClientEvent({ eventType, eventName, params }, sinks);
}

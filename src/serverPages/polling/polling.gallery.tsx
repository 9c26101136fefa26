import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { LoadingWidgetData, PollingContext } from '@/network/wire/polling';
import { staticImage } from '@/platform/assets/staticImage';
import { LoadingWidget } from './LoadingWidget';
import { LoadingBody, RichLoadingWidget, type ShownBody } from './RichLoadingWidget';

const image = { height: 322, width: 360 };

function waitingScreen(
  title: string,
  subTitle: string,
  pollingContext: PollingContext,
): GalleryEntry {
  const record: LoadingWidgetData = {
    items: [{ image, title: { text: title }, subTitle: { text: subTitle } }],
    pollingContext,
  };
  return { name: title, record, draw: () => <LoadingWidget widgetData={record} /> };
}

const processing = { title: { text: 'Talking to your bank' } };
const done = {
  source: staticImage('transaction/check_verified.png'),
  height: 20,
  width: 20,
};

const withSteps: LoadingWidgetData = {
  items: [{ title: { text: 'This takes a few seconds' }, subTitle: { text: 'Stay on this page' } }],
  loadingBody: { PROCESSING: processing },
};

const steps: ShownBody[] = [
  { status: 'SUCCESS', body: { image: done, title: { text: 'Payment sent' } } },
  { status: 'PROCESSING', body: { title: { text: 'Waiting for the shop' } } },
];

export const gallery: GalleryEntry[] = [
  waitingScreen('Verifying your number', 'Do not switch apps', {
    action: { type: 'KVUPI__DEVICE_BINDING' },
  }),
  waitingScreen('Processing your payment', 'Do not press back', { pollingType: 'TRANSACTION' }),
  waitingScreen('Redeeming your coins', 'This takes a moment', { pollingType: 'REDEMPTION' }),
  waitingScreen('Checking your application', 'This takes a moment', {
    pollingType: 'CBC_KYC_STATUS',
  }),
  waitingScreen('Preparing your card', 'This takes a moment', {
    pollingType: 'CBC_LEAD_END_STATUS',
  }),
  {
    name: 'Steps, before the first answer',
    record: withSteps,
    draw: () => <RichLoadingWidget widgetData={withSteps} />,
  },
  {
    name: 'Two steps',
    record: steps,
    draw: () =>
      steps.map((step, index) => (
        <LoadingBody key={index} loadingBody={step} isFirst={index === 0} />
      )),
  },
];

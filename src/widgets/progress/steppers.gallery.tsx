import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { StepperWidgetData, StepperWidgetV2Data } from '@/network/wire/progress';
import { staticImage } from '@/platform/assets/staticImage';
import { StepperWidget } from './StepperWidget';
import { StepperWidgetV2 } from './StepperWidgetV2';

const colors: StepperWidgetData = {
  backgroundColor: '#F9FAFB',
  completedProgressColor: '#12B76A',
  incompleteProgressColor: '#D0D5DD',
  selectedTextColor: '#1D2939',
  unselectedTextColor: '#98A2B3',
  completedIcon: {
    source: staticImage('transaction/check_verified.png'),
    width: 16,
    height: 16,
  },
};

const picture = { source: staticImage('upi_accounts/base_bank.png'), width: 20, height: 20 };

const steps: StepperWidgetData['steps'] = [
  { showCompleted: true, imageTextData: { title: { text: 'Applied' } } },
  {
    showCompleted: true,
    imageTextData: {
      title: { text: 'Checked' },
      subTitle: { text: 'A person reads what you have sent, which may take a day or two' },
    },
  },
  { imageTextData: { title: { text: 'Approved' } } },
];

const withPictures = steps.map((step) => ({
  ...step,
  imageTextData: { ...step.imageTextData, image: picture },
}));

const stepper = (name: string, record: StepperWidgetData): GalleryEntry => ({
  name,
  record,
  draw: () => <StepperWidget widgetData={record} />,
});

const cards = (name: string, count: number): GalleryEntry => {
  const record: StepperWidgetV2Data = {
    steps: ['Order placed', 'On its way', 'Delivered'].slice(0, count).map((text) => ({
      iconImage: { ...picture, width: 22, height: 22 },
      card: {
        value: {
          type: 'PrimitiveCard',
          title: { value: { text } },
          description: { value: { text: 'Your new card travels to the address on your account' } },
        },
      },
    })),
  };
  return { name, record, draw: () => <StepperWidgetV2 widgetData={record} dataId={name} /> };
};

export const gallery: GalleryEntry[] = [
  stepper('Steps', { ...colors, steps }),
  stepper('Steps with solid lines', {
    ...colors,
    steps: steps.map((step) => ({ ...step, stepperProgressStyle: 'SOLID' })),
  }),
  stepper('Steps side by side', { ...colors, steps, orientation: 'LANDSCAPE' }),
  stepper('Steps of an application', {
    ...colors,
    steps: withPictures,
    stepperViewType: 'APPLICATION_STATUS',
  }),
  stepper('Steps of a cohort', {
    ...colors,
    stepperViewType: 'COHORT',
    steps: steps.map((step, index) => ({
      ...step,
      imageTextData: {
        ...step.imageTextData,
        richImage: {
          text: String(index + 1),
          containerStyle: { backgroundColor: '#4D43FE', borderRadius: 8, padding: 4 },
        },
      },
    })),
  }),
  cards('Steps with cards', 3),
  cards('A single step with a card', 1),
];

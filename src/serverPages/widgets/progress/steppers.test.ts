import { connectorStyle, getStepperStepStyle } from './StepperWidget';
import { lineOfStep } from './StepperWidgetV2';

const icon = { width: 22, height: 22 };

test.each([
  ['a first step', icon, true, false, { left: 11, top: 27, bottom: 0, height: 'auto' }],
  ['a middle step', icon, false, false, { left: 11, top: 0, bottom: 0, height: 'auto' }],
  ['a last step', icon, false, true, { left: 11, top: 0, height: 27 }],
  ['a single step', icon, true, true, { left: 11, top: 27, height: 27 }],
  ['a first step without an icon', undefined, true, false, { left: 11, top: 16 }],
  ['a first step whose icon has no size', {}, true, false, { left: 11, top: 16 }],
  ['a first step with a wider icon', { width: 40, height: 30 }, true, false, { left: 20, top: 31 }],
])('the line at %s joins the centres of the icons', (_, image, isFirst, isLast, line) => {
  expect(lineOfStep(image, isFirst, isLast)).toMatchObject(line);
});

test.each([
  ['SOLID', undefined, { width: 8, height: 1, borderColor: 'green' }],
  ['DASHED', undefined, { borderStyle: 'dashed', borderColor: 'green' }],
  [undefined, 'COHORT', { borderStyle: 'dashed', borderColor: 'green' }],
  ['SOLID', 'APPLICATION_STATUS', { backgroundColor: '#D0D5DD' }],
])(
  'a connector of style %s in a stepper of kind %s gets the style %j',
  (stepperProgressStyle, kind, style) => {
    expect(connectorStyle({ stepperProgressStyle }, kind, 'green')).toMatchObject(style);
  },
);

test.each([
  [undefined, undefined, {}, {}, {}],
  [
    'LANDSCAPE',
    undefined,
    { flexDirection: 'row' },
    { flexDirection: 'column' },
    { marginRight: 0 },
  ],
  ['PORTRAIT', 'APPLICATION_STATUS', { marginBottom: 4, paddingBottom: 0 }, {}, {}],
])(
  'the boxes of a stepper with the orientation %s and the kind %s get the styles %j, %j and %j',
  (orientation, kind, ...boxes) => {
    const { mainContainer, container, leftContainer } = getStepperStepStyle(
      'red',
      orientation,
      kind,
    );
    expect(mainContainer.backgroundColor).toBe('red');
    expect([mainContainer, container, leftContainer]).toMatchObject(boxes);
  },
);

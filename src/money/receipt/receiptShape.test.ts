/*
 * Replays lists of events through `receiptReducer`, starting from `openReceipt`, and checks the
 * state that comes out. The first table covers the shapes and fade durations, the second what
 * holding a receipt does to a collapse.
 */
import {
  openReceipt,
  receiptReducer,
  type ReceiptEvent,
  type ReceiptShape,
  type ReceiptState,
} from './receiptShape';

/**
 * The events apply from left to right, and an empty list gives `openReceipt` itself.
 */
const after = (...events: ReceiptEvent[]) => events.reduce(receiptReducer, openReceipt);

// Only EXPANDED and COLLAPSED set a new duration, so a fade keeps the one from the shape it left:
// COLLAPSE, FADED, EXPAND, COLLAPSE still gives 250.
test.each<[ReceiptEvent[], ReceiptShape, number]>([
  [[], 'EXPANDED', 400],
  [['EXPAND'], 'EXPANDED', 400],
  [['COLLAPSE'], 'COLLAPSING', 400],
  [['COLLAPSE', 'COLLAPSE', 'EXPAND'], 'COLLAPSING', 400],
  [['COLLAPSE', 'FADED'], 'COLLAPSED', 250],
  [['COLLAPSE', 'FADED', 'COLLAPSE'], 'COLLAPSED', 250],
  [['COLLAPSE', 'FADED', 'EXPAND'], 'EXPANDING', 250],
  [['COLLAPSE', 'FADED', 'EXPAND', 'COLLAPSE'], 'COLLAPSING', 250],
  [['COLLAPSE', 'FADED', 'EXPAND', 'FADED'], 'EXPANDED', 400],
])(
  'after the events %j a receipt is %s, and its next fade takes %d ms',
  (events, shape, duration) => {
    expect(after(...events)).toMatchObject({ shape, animationDuration: duration });
  },
);

test.each<[string, ReceiptEvent[], Partial<ReceiptState>]>([
  ['stays open while it is shared', ['HOLD', 'COLLAPSE'], { shape: 'EXPANDED' }],
  ['shrinks after it has been shared', ['HOLD', 'COLLAPSE', 'RELEASE'], { shape: 'COLLAPSING' }],
  ['stays open afterwards if its time isn’t up', ['HOLD', 'RELEASE'], { shape: 'EXPANDED' }],
  [
    'comes back if it was shrinking when the user shared it',
    ['COLLAPSE', 'HOLD'],
    { shape: 'EXPANDING' },
  ],
  ['shrinks again after that', ['COLLAPSE', 'HOLD', 'FADED', 'RELEASE'], { shape: 'COLLAPSING' }],
])('a receipt %s', (_, events, state) => {
  expect(after(...events)).toMatchObject(state);
});

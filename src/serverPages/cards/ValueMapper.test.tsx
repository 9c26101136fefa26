import { View } from 'react-native';
import { findCardView, registerCardView, type AnyCard, type CardKind } from './cardViews';
import { ValueMapper } from './ValueMapper';

beforeAll(() => registerCardView('BALANCE_CARD', () => <View />));

function draw(card: AnyCard, dataId?: string, cardAction?: { type: string }) {
  return ValueMapper({ type: 'RichCard', ...card }, dataId, cardAction);
}

test.each<[CardKind, AnyCard]>([
  ['KEY_VALUE_V2', { cardType: 'KEY_VALUE_V2', viewType: 'RICH_CARD' }],
  ['RICH_ACTION_CARD', { cardType: 'STATUS', viewType: 'RICH_ACTION_CARD' }],
  ['TITLE_TAG_VALUE', { viewType: 'TITLE_TAG_VALUE' }],
  ['PERMISSION_CARD', { viewType: 'PERMISSION_CARD', permissionType: 'CAMERA' }],
  ['PRIMITIVE_CARD', { viewType: 'TITLE_TAG_CARD' }],
  ['PRIMITIVE_CARD', { viewType: 'VERTICAL_CARD' }],
  // A view type doesn't count as a card type, and "constructor", which every object inherits, is
  // not a view type.
  ['PRIMITIVE_CARD', { cardType: 'RICH_CARD', viewType: 'constructor' }],
])('the view of %s draws the card %j', (kind, card) => {
  expect(draw(card)?.type).toBe(findCardView(kind));
});

test.each<[string, Parameters<typeof ValueMapper>[0]]>([
  [
    'the permission to read phone numbers',
    {
      type: 'PermissionCard',
      viewType: 'PERMISSION_CARD',
      permissionType: 'READ_PHONE_NUMBERS',
    } as AnyCard,
  ],
  [
    'a card type that no feature has registered a view for',
    { type: 'RichCard', cardType: 'UPI_LITE_HOME' },
  ],
  ['an animation', { type: 'LottieValue' }],
  ['a value without a type', { viewType: 'RICH_CARD' }],
  ['no value', undefined],
])('nothing is drawn for %s', (_, value) => {
  expect(ValueMapper(value)).toBeNull();
});

test('a view receives only those fields of the card that belong to its kind', () => {
  const title = { value: { text: 'Rent' } };
  const card: AnyCard = { title, next: {}, tagValue: {}, buttons: [], permissionType: 'CAMERA' };
  const action = { type: 'CLIENT_SHARE' };
  expect(draw(card, 'd1', action)?.props).toEqual({ title, tagValue: {}, dataId: 'd1' });
  expect(draw({ ...card, cardType: 'ANNOUNCEMENT' }, 'd1', action)?.props).toEqual({
    title,
    next: {},
    tagValue: {},
    type: '',
  });
  const balance = { ...card, cardType: 'BALANCE_CARD', type: 'RichCard' };
  expect(draw(balance, 'd1', action)?.props).toEqual({ ...balance, cardAction: action });
  expect(draw(balance, 'd1')?.props).toEqual(balance);
});

import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { drawnViews } from '@/testing/drawnViews';
import { RichActionCardView } from './RichActionCardView';

const mockHandler = jest.fn();
const mockUseActionHandler = jest.fn(() => {
  const [isLoading, setLoading] = useState(false);
  const handler = (action: unknown) => {
    mockHandler(action);
    setLoading(true);
  };
  return { handler, actionState: { isLoading }, isCalling: () => isLoading };
});
jest.mock('@/actions/useActionHandler', () => ({ useActionHandler: () => mockUseActionHandler() }));

const buttons = [{ value: { title: 'Yes' }, action: { type: 'YES' } }, {}];

test.each([
  ['none', { buttons: undefined }, undefined],
  ['an empty list', { buttons: [] }, 'row'],
  ['some', { buttons }, 'row'],
  ['some in a column', { buttons, buttonListOrientationType: 'PORTRAIT' }, 'column'],
])('buttons: %s', async (_, card, direction) => {
  await render(<RichActionCardView {...card} buttonContainerStyle={{ marginBottom: 3 }} />);
  const box = drawnViews('View').find(({ style }) => style.marginBottom === 3);
  expect(box?.style.flexDirection).toBe(direction);
  expect(screen.queryAllByRole('button')).toHaveLength(card.buttons?.length ? 1 : 0);
});

test('a spinner stands in for the footer while its action runs, and takes no further press', async () => {
  const footerCTA = { value: { title: { text: 'Learn more' } }, action: { type: 'LEARN' } };
  await render(<RichActionCardView buttons={buttons} footerCTA={footerCTA} />);
  const link = screen.getAllByRole('button').at(-1)!;
  await fireEvent.press(link);
  await fireEvent.press(link);
  expect(mockHandler.mock.calls).toEqual([[footerCTA.action]]);
  expect(screen.queryByText('Learn more')).toBeNull();
  expect(screen.getByText('Yes')).toBeOnTheScreen();
});

/*
 * Checks which element a screen reader meets as the button of a tappable card on iOS. Each row
 * pairs a card with its expected button name: the content if nothing inside the card can be
 * pressed, otherwise its joined texts.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Platform, Text } from 'react-native';
import { CardArea } from './CardArea';
import type { AnyCard } from './cardViews';

jest.replaceProperty(Platform, 'OS', 'ios');

const text = (content: string) => ({ value: { text: content } });
const action = { type: 'PAY' };
const button = { value: { title: 'Go' }, action };
const card: AnyCard = { title: text('Rent'), description: text('Today') };

test.each<[AnyCard, string]>([
  [card, 'all its content'],
  [{ ...card, next: { value: button.value } }, 'all its content'],
  [{ ...card, next: button }, 'Rent, Today'],
  [{ ...card, description: { ...card.description, action } }, 'Rent, Today'],
  [{ ...card, actionButtons: [button] }, 'Rent, Today'],
  [{ ...card, toggleButton: {} }, 'Rent, Today'],
])('VoiceOver finds the card %j as a button named %j', async (value, name) => {
  const press = jest.fn();
  await render(
    <CardArea card={value} onPress={press}>
      <Text>all its content</Text>
    </CardArea>,
  );
  const area = screen.getByRole('button', { name });
  // The button behind the content handles only `onAccessibilityTap`. A `press` event would climb
  // to the touchable around it and miss that handler.
  await (name === 'Rent, Today' ? fireEvent(area, 'accessibilityTap') : fireEvent.press(area));
  expect(press).toHaveBeenCalledTimes(1);
});

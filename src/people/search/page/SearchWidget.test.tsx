/*
 * Renders the bar with empty data and outside a navigator, then checks the text and the two
 * colours that it falls back on.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { SearchWidget } from './SearchWidget';

test('a search bar without colours and a hint from the server uses those of the app', async () => {
  await render(<SearchWidget widgetData={{}} />);
  expect(screen.getByText('Search')).toBeTruthy();
  expect(StyleSheet.flatten(screen.getByRole('button').props.style)).toMatchObject({
    borderColor: '#D0D5DD',
    backgroundColor: '#FCFCFD',
  });
});

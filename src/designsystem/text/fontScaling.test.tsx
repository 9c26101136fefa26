/*
 * Renders four components that draw text and checks that none of them lets the system's font
 * setting enlarge it. The store is provided for the whole tree.
 */
import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store/store';
import { drawnViews } from '@/testing/drawnViews';
import { ButtonView } from '../button/ButtonView';
import { NoInternetSnackbar } from '../feedback/NoInternetSnackbar';
import { RichTextView } from './RichTextView';
import { TextView } from './TextView';

test('texts keep the size of their design on a phone with large letters', async () => {
  await render(
    <Provider store={store}>
      <TextView>One</TextView>
      <RichTextView richTextValue={{ type: 'RichTextValue', text: 'Two' }} />
      <ButtonView value={{ title: 'Three' }} />
      <NoInternetSnackbar />
    </Provider>,
  );
  // React Native scales text by default, so a `Text` that leaves the prop out fails here. So does
  // a change in the number of texts drawn.
  expect(drawnViews('Text').map(({ allowFontScaling }) => allowFontScaling)).toEqual(
    Array(4).fill(false),
  );
});

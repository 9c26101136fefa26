import { render } from '@testing-library/react-native';

import { RichTextView } from './RichTextView';
import { TextView } from './TextView';
import { ButtonView } from '../button/ButtonView';
import { NoInternetSnackbar } from '../feedback/NoInternetSnackbar';

import { store } from '@/app/store/store';
import { drawnViews } from '@/testing/drawnViews';
import { Provider } from 'react-redux';

test('texts keep the size of their design on a phone with large letters', async () => {
  await render(
    <Provider store={store}>
      <TextView>One</TextView>
      <RichTextView richTextValue={{ type: 'RichTextValue', text: 'Two' }} />
      <ButtonView value={{ title: 'Three' }} />
      <NoInternetSnackbar />
    </Provider>,
  );
  expect(drawnViews('Text').map(({ allowFontScaling }) => allowFontScaling)).toEqual(
    Array(4).fill(false),
  );
});

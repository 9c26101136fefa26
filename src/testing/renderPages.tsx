import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { AppStateProvider } from '@/app/App';
import { Pages } from '@/app/Pages';
import { store } from '@/app/store';

/** Draws the app's navigator without the launch that otherwise opens the first page. */
export const renderPages = () =>
  render(
    <Provider store={store}>
      <AppStateProvider>
        <Pages />
      </AppStateProvider>
    </Provider>,
  );

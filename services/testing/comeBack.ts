import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/** Acts as if the member came back to the app, for instance after picking a photo. */
export const comeBack = () =>
  act(async () => {
    for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls)
      listener('active');
  });

import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/** The member comes back to the app, as from picking a photo. */
export const comeBack = () =>
  act(async () => {
    for (const [, turned] of jest.mocked(AppState.addEventListener).mock.calls) turned('active');
  });

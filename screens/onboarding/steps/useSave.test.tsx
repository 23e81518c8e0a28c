import { act, renderHook } from '@testing-library/react-native';
import { api } from '../../../api/backend';
import { useSave } from './useSave';

const save = jest.spyOn(api, 'saveOnboarding');

function renderStep() {
  let end = () => {};
  save.mockReturnValue(
    new Promise((_, failed) => {
      end = () => failed(new Error('Connection lost'));
    }),
  );
  const onNext = jest.fn();
  return { onNext, end: () => act(async () => end()), ...renderHook(() => useSave(onNext)) };
}

it('continues once, even if the answer could not be saved', async () => {
  const { result, onNext, end } = renderStep();
  act(() => {
    void result.current.save({ city: 'Nakuru' });
    void result.current.save({ city: 'Nakuru' });
  });
  expect(onNext).not.toHaveBeenCalled();
  await end();
  expect(save).toHaveBeenCalledTimes(1);
  expect(onNext).toHaveBeenCalledTimes(1);
});

it('doesn’t open the next step if the member has left this one', async () => {
  const { result, onNext, end, unmount } = renderStep();
  act(() => void result.current.save({ city: 'Nakuru' }));
  unmount();
  await end();
  expect(onNext).not.toHaveBeenCalled();
});

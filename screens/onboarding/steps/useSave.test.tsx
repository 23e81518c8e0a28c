/*
 * Tests `useSave` against a mocked API whose promise stays pending until the test rejects it, so a
 * test can act while the save is still running.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { useSave } from './useSave';

const save = jest.spyOn(api, 'saveOnboarding');

function renderStep() {
  let fail = () => {};
  save.mockReturnValue(
    new Promise((_, failed) => {
      fail = () => failed(new Error('Connection lost'));
    }),
  );
  const onNext = jest.fn();
  // The async `act` lets the work that follows the rejection finish before the test goes on to its
  // expectations.
  return { onNext, fail: () => act(async () => fail()), ...renderHook(() => useSave(onNext)) };
}

it('continues once, even if the answer could not be saved', async () => {
  const { result, onNext, fail } = renderStep();
  act(() => {
    void result.current.save({ city: 'Nakuru' });
    // The second call comes before a new render, as with a quick double tap.
    void result.current.save({ city: 'Nakuru' });
  });
  expect(onNext).not.toHaveBeenCalled();
  await fail();
  expect(save).toHaveBeenCalledTimes(1);
  expect(onNext).toHaveBeenCalledTimes(1);
});

it('doesn’t open the next step if the member has left this one', async () => {
  const { result, onNext, fail, unmount } = renderStep();
  act(() => void result.current.save({ city: 'Nakuru' }));
  unmount();
  await fail();
  expect(onNext).not.toHaveBeenCalled();
});

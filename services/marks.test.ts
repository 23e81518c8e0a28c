import { renderHook } from '@testing-library/react-native';
import { marking, useCommunity } from './marks';

function held() {
  const { result, unmount } = renderHook(useCommunity);
  unmount();
  return result.current;
}

test('an answer to an event goes to and fro between interested and none', () => {
  const states = ['going', 'interested', 'none'].map((before) => {
    marking.setRsvp(4, before);
    marking.cycleInterest('4');
    return held().rsvp[4];
  });
  expect(states).toEqual(['interested', 'none', 'interested']);
});

test('two changes before the next drawing both count', () => {
  marking.addPhoto(3);
  marking.addPhoto('3');
  marking.toggleFollow(9);
  marking.toggleFollow(9);
  marking.setBlocked(9, true);
  expect(held()).toMatchObject({
    addedPhotos: { 3: 2 },
    follows: { 9: false },
    blocked: { 9: true },
  });
});

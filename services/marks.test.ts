/*
 * Checks the changes in `marking` by rendering `useMarks` once per read, so that a result shows
 * what the shared store holds at that moment.
 */
import { renderHook } from '@testing-library/react-native';
import { marking, useMarks } from './marks';

function readMarks() {
  const { result, unmount } = renderHook(useMarks);
  unmount();
  return result.current;
}

test('switches the answer to an event between "interested" and "none"', () => {
  const states = ['going', 'interested', 'none'].map((before) => {
    marking.setRsvp(4, before);
    // Set with 4 and changed with '4': as object keys both are the same.
    marking.cycleInterest('4');
    return readMarks().rsvp[4];
  });
  expect(states).toEqual(['interested', 'none', 'interested']);
});

test('keeps both of two changes before the next render', () => {
  marking.addPhoto(3);
  marking.addPhoto('3');
  marking.toggleFollow(9);
  marking.toggleFollow(9);
  marking.setBlocked(9, true);
  expect(readMarks()).toMatchObject({
    addedPhotos: { 3: 2 },
    follows: { 9: false },
    blocked: { 9: true },
  });
});

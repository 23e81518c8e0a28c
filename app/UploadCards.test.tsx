/*
 * Dismisses the first of two failed uploads and checks that the cross left on screen is the second
 * card's own element. The mocked `dismiss` takes the job out of the store, so the list renders
 * again with one card.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { uploadJobs } from '@/services/videos/uploadJobs';
import { uploadManager } from '@/services/videos/uploads';
import UploadCards from './UploadCards';

test('does not reuse the ✕ of a closed card for the next one', () => {
  const job = { owner: 11, status: 'failed', progress: 0, filename: 'clip.mp4' };
  uploadJobs.set([1, 2].map((id) => ({ ...job, id, clipId: id })) as never);
  jest
    .spyOn(uploadManager, 'dismiss')
    .mockImplementation((id) =>
      uploadJobs.set(uploadJobs.get().filter((one) => one.clipId !== id)),
    );
  render(<UploadCards owner={11} />);
  const crosses = () => screen.getAllByLabelText('Dismiss: Upload failed');
  const [first, second] = crosses();
  act(() => void fireEvent.press(first as never));
  expect(crosses()).toEqual([second]);
  // With the list index as `key`, React would keep the first element and give it to the second
  // job.
  expect(crosses()[0]).not.toBe(first);
});

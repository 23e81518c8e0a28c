import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ignoresTaps, tapWatch } from '../platform/taps';
import { uploadJobs } from '../services/uploadJobs';
import { uploadManager } from '../services/uploads';
import UploadCards from './UploadCards';

test('the second tap on a ✕ leaves the clip whose card comes in its place', () => {
  const job = { owner: 11, status: 'failed', progress: 0, filename: 'clip.mp4' };
  uploadJobs.set([1, 2].map((id) => ({ ...job, id, clipId: id })) as never);
  jest
    .spyOn(uploadManager, 'dismiss')
    .mockImplementation((id) =>
      uploadJobs.set(uploadJobs.get().filter((one) => one.clipId !== id)),
    );
  render(<UploadCards owner={11} />);
  const crosses = () => screen.getAllByLabelText('Dismiss: Upload failed');
  act(() => {
    tapWatch.onTouchEndCapture?.({} as never);
    fireEvent.press(crosses()[0] as never);
  });
  expect(crosses()).toHaveLength(1);
  expect(ignoresTaps()).toBe(true);
});

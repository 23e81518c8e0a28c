import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { tapWatch } from '../platform/taps';
import { uploadJobs } from '../services/uploadJobs';
import { uploadManager } from '../services/uploads';
import UploadCards from './UploadCards';

test('the second tap on a ✕ leaves the clip whose card comes in its place', async () => {
  const job = { owner: 11, status: 'failed', progress: 0, filename: 'clip.mp4' } as const;
  const jobs = [1, 2].map((id) => ({ ...job, id: `${id}`, clipId: id }));
  uploadJobs.set(jobs as never);
  const dismiss = jest
    .spyOn(uploadManager, 'dismiss')
    .mockImplementation((id) =>
      uploadJobs.set(uploadJobs.get().filter((one) => one.clipId !== id)),
    );
  render(<UploadCards owner={11} />);
  const tap = () =>
    act(async () => {
      tapWatch.onTouchEndCapture?.({} as never);
      fireEvent.press(screen.getAllByLabelText('Dismiss: Upload failed')[0] as never);
    });
  await tap();
  await tap();
  expect(dismiss.mock.calls).toEqual([[1]]);
});

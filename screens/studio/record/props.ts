/*
 * Defines the props that RecordScreen hands on unchanged to the page it chooses.
 */
import type { ScreenProps } from '@/utils/routes';
import type { StudioParams } from '@/utils/routes/studio';

export interface RecordProps extends Omit<ScreenProps, 'onBalanceChange'> {
  params: StudioParams['studio-record'];
  onRecReady: (topic?: unknown) => void;
}

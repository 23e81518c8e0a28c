import { read } from '../../api/community';
import { records } from '../../utils/json';

export interface CommunityInterest {
  id: number;
  label: string;
  emoji?: string;
  tint?: string;
  members?: number;
}

export async function listInterests(): Promise<CommunityInterest[]> {
  return records((await read('interests', 'interests')).interests) as never;
}

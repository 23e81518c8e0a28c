import { read } from '../../api/community';
import { records } from '../../utils/json';

export interface CommunityCity {
  city: string;
  members?: number;
}

export async function listCities(): Promise<CommunityCity[]> {
  return records((await read('cities', 'cities')).cities) as never;
}

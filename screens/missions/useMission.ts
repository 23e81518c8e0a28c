import { getMission, type Mission } from '@/member-frame/data/missions';
import { type AsyncState, useAsync } from '@/member-frame/kit/useAsync';
import { firstFilled, number } from '@/utils/json';

/** Loads a page's mission. Its id is the first of the given params that is set. */
export function useMission(...ids: unknown[]): AsyncState<Mission> {
  const id = number(firstFilled(...ids));
  return useAsync(async () => {
    if (!id) throw new Error('No mission was given.');
    const mission = await getMission(id);
    return { ...mission, beneficiaryName: mission.beneficiaryName || 'the beneficiary' };
  }, [id]);
}

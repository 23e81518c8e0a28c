/*
 * Loads the community's cities through `readCommunity` and reduces each one to its name and number
 * of members.
 */
import { readCommunity } from '@/api/community';
import { listOf, numberFrom, recordOf, textFrom } from '@/api/fields';

export type CommunityCity = ReturnType<typeof toCity>;

const toCity = recordOf({ city: textFrom('city'), members: numberFrom('members') });

const citiesOf = listOf('cities', toCity);

export const listCities = async () => citiesOf(await readCommunity('cities', 'cities'));

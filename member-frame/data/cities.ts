import { read } from '../../api/community';
import { count, listOf, recordOf, words } from '../../api/fields';

export type CommunityCity = ReturnType<typeof toCity>;

const toCity = recordOf({ city: words('city'), members: count('members') });

const citiesOf = listOf('cities', toCity);

export const listCities = async () => citiesOf(await read('cities', 'cities'));

/** Texts for all sections. `LONG` is as long as members' texts can get. */
export const LONG = 'Wanjikũ Nyambura Kamau-Ochieng of Kakamega and Nairobi';
export const TOWNS = [
  'Nairobi',
  'Mombasa',
  'Kisumu',
  'Nakuru',
  'Eldoret',
  'Thika',
  'Malindi',
  'Kitale',
];

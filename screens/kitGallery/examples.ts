/** Texts that every section shows; the long one is as long as members' texts get. */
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

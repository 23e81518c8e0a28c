/** The business apps that agents set up at merchants. */
export const bazeloApps = [
  {
    id: 1,
    name: 'Till',
    description: 'Ring up sales and take M-Pesa at the counter.',
    category: 'Point of sale',
    monthlyPriceUsd: 20,
  },
  {
    id: 2,
    name: 'Stockroom',
    description: 'Know what is on the shelf and what to order next.',
    category: 'Stock',
    monthlyPriceUsd: 15,
  },
  {
    id: 3,
    name: 'Chair',
    description: 'Bookings, reminders and staff rotas for salons.',
    category: 'Bookings',
    monthlyPriceUsd: 25,
  },
  {
    id: 4,
    name: 'Regulars',
    description: 'Remember every customer and bring them back.',
    category: 'Customers',
    monthlyPriceUsd: 15,
  },
];

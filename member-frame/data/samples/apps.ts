/** The business apps that agents set up at merchants. */
export const bazeloApps = [
  {
    id: 1,
    name: 'Retail POS',
    description: 'Ring up sales and take M-Pesa at the counter.',
    category: 'POS',
    monthlyPriceUsd: 20,
  },
  {
    id: 2,
    name: 'Inventory',
    description: 'Know what is on the shelf and what to order next.',
    category: 'Inventory',
    monthlyPriceUsd: 15,
  },
  {
    id: 3,
    name: 'Salon Manager',
    description: 'Bookings, reminders and staff rotas for salons.',
    category: 'Salon',
    monthlyPriceUsd: 25,
  },
  {
    id: 4,
    name: 'Customer CRM',
    description: 'Remember every customer and bring them back.',
    category: 'CRM',
    monthlyPriceUsd: 15,
  },
];

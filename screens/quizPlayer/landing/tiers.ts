/** What each tier pays and costs, in words. */
export const TIER_TERMS = {
  L0: { pay: '$0.10 – $50.00', entry: '20 diamonds', ink: '#4E5D6C' },
  L1: { pay: '$5.00 – $100.00', entry: '20 diamonds', ink: '#15803D' },
  L2: { pay: 'Up to $1,000.00', entry: '50 diamonds', ink: '#A16207' },
  L3: { pay: 'Up to $1,000.00', entry: '100 diamonds', ink: '#6D28D9' },
} as const;

export { EVENT_CARD_WIDTH, EventCard } from './EventCard';
export { OfferCard } from './OfferCard';
export { eventPaletteFor, offerPaletteFor } from './palettes';

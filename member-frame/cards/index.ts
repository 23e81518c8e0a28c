export { EVENT_CARD_WIDTH, EVENT_RAIL_HEIGHT, EventCard } from './EventCard';
export { OFFER_RAIL_HEIGHT, OfferCard } from './OfferCard';
export { eventPaletteFor, offerPaletteFor } from './palettes';

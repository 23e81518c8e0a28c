/*
 * Stacks two card previews, offers and events, above the explanation of how the app works. The
 * offers come from the parent, while the events are loaded here once this part is mounted.
 * `Preview` leaves out a list that turns out empty.
 */
import { EVENT_RAIL_HEIGHT, EventCard } from '@/member-frame/cards/EventCard';
import { OFFER_RAIL_HEIGHT, OfferCard } from '@/member-frame/cards/OfferCard';
import type { useFeatured } from '@/member-frame/data/featured';
import { useUpcoming } from '@/member-frame/data/upcoming';
import { HowItWorks } from './HowItWorks';
import { Preview } from './Preview';

/**
 * A card has no target of its own: pressing it calls the same callback as the link to the whole
 * list.
 */
interface LowerPartProps {
  featured: ReturnType<typeof useFeatured>;
  onEvents: () => void;
  onOffers: () => void;
}

/** The part of the first page below the buttons, which loads after them. */
export default function LowerPart({ featured, onEvents, onOffers }: LowerPartProps) {
  const upcoming = useUpcoming(4);
  return (
    <>
      <Preview
        title="Featured offers"
        load={featured}
        list={featured.data?.offers}
        height={OFFER_RAIL_HEIGHT}
        onAll={onOffers}
      >
        {(offer) => <OfferCard key={offer.id} offer={offer} onPress={onOffers} />}
      </Preview>
      <Preview
        title="Upcoming events"
        load={upcoming}
        list={upcoming.data}
        height={EVENT_RAIL_HEIGHT}
        onAll={onEvents}
      >
        {(event) => <EventCard key={event.id} event={event} onPress={onEvents} />}
      </Preview>
      <HowItWorks />
    </>
  );
}

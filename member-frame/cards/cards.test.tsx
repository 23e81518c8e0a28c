/*
 * Checks how free-text categories lead to an icon and what the offer and event cards say as one
 * accessible label. The palette tables call the lookup directly, while the cards get data that has
 * gone through its mapper, so a label depends on both the mapper and the card.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { toFeaturedOffer } from '@/member-frame/data/featured';
import { toUpcomingEvent } from '@/member-frame/data/upcoming';
import { EventCard, eventPaletteFor, OfferCard, offerPaletteFor } from '.';

// Some categories match several rows of the palette table, and the first row wins: 'Haircut'
// contains 'cut' and 'hair' and gets the barber's icon. 'Meat & Poultry' counts as a restaurant
// because 'meat' contains 'eat'.
test.each([
  ['Bakery & Cafe', 'restaurant'],
  ['Haircut', 'person'],
  ['Hair Salon', 'cut'],
  ['Meat & Poultry', 'restaurant'],
  ['NYAMA CHOMA', 'flame'],
  ['Supermarket', 'cart'],
  ['', 'storefront'],
  [undefined, 'storefront'],
])('an offer of %s shows "%s"', (category, icon) => {
  expect(offerPaletteFor(category).icon).toBe(icon);
});

test.each([
  ['Sports Night', 'musical-notes'],
  ['Community Quiz', 'game-controller'],
  ['', 'people'],
])('an event of %s shows "%s"', (category, icon) => {
  expect(eventPaletteFor(category).icon).toBe(icon);
});

const offer = toFeaturedOffer({ merchant_name: 'Duka', item_name: 'tea', discount_kes: 1250.4 });

// With an empty discount label the card falls back to the amount, even if that is 0.
test.each([
  [{ offer }, 'Duka, KSh 1,250 OFF tea, use 0 diamonds'],
  [{ offer: { ...offer, discountLabel: '15% OFF' } }, 'Duka, 15% OFF tea, use 0 diamonds'],
  [
    { offer: { ...offer, discountLabel: '', discountKes: 0 } },
    'Duka, KSh 0 OFF tea, use 0 diamonds',
  ],
  [
    { offer, isTooExpensive: true },
    'Duka, KSh 1,250 OFF tea, use 0 diamonds, not enough diamonds yet',
  ],
])('%#: the offer reads "%s"', (props, label) => {
  render(<OfferCard {...props} />);
  expect(screen.getByLabelText(label)).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});

const event = { title: 'Hike', venue: 'Karura', going_count: 8, tags: ['a', 'b', 'c'] };

// A start that can't be read as a date, such as 'soon', drops the date from the label.
test.each([
  [
    { ...event, starts_at: '2026-03-05 12:00:00' },
    'Hike, Karura, THU 5 MAR, 8 going, free to join',
  ],
  [{ ...event, starts_at: 'soon', diamond_cost: 5 }, 'Hike, Karura, 8 going, 5 diamonds to join'],
])('%#: the event reads "%s"', async (data, label) => {
  const onPress = jest.fn();
  render(<EventCard event={toUpcomingEvent(data)} onPress={onPress} />);
  // The event has three tags, and the third must not be on the card.
  expect(screen.queryByText('c')).toBeNull();
  await userEvent.press(screen.getByRole('button', { name: label }));
  expect(onPress).toHaveBeenCalledTimes(1);
});

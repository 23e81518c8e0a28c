import { list, text } from '../../utils/json';
import { count, media, recordOf, words } from './fields';

/** A picture that ships with the app. */
type BuiltInPicture = number;

export type FeaturedOffer = ReturnType<typeof toFeaturedOffer> & {
  /** One of the samples that stand in while the server has no offers. */
  isDemo?: boolean;
  photo?: BuiltInPicture;
  /** Shown in place of the discount in shillings. */
  discountLabel?: string;
};

export type UpcomingEvent = ReturnType<typeof toUpcomingEvent> & { photo?: BuiltInPicture };

export const toFeaturedOffer = recordOf({
  id: count('id'),
  merchantId: count('merchant_id'),
  merchantName: words('merchant_name'),
  category: words('category'),
  itemName: words('item_name'),
  discountKes: count('discount_kes'),
  diamondCost: count('diamond_cost'),
  photoUrl: media('photo_url'),
});

export const toUpcomingEvent = recordOf({
  id: count('id'),
  title: words('title'),
  category: words('category'),
  venue: words('venue'),
  startsAt: words('starts_at'),
  goingCount: count('going_count'),
  /** 0 is free. */
  diamondCost: count('diamond_cost'),
  tags: ({ tags }) =>
    list(tags)
      .map((tag) => text(tag))
      .filter(Boolean),
  photoUrl: media('photo_url'),
});

/*
 * Types the params for sending gifts and sharing. The share screens build on `Recipient` and add a
 * required `shareType`.
 */
import type { Id } from './params';

/** The person who gets a gift or a card. Empty if the page wasn't opened from a chat. */
type Recipient = {
  /**
   * Each field is optional on its own, so a `recipientId` can come without a `conversationId`, and
   * the reverse.
   */
  recipientId?: Id;
  recipientName?: string;
  recipientAvatar?: string;
  conversationId?: Id;
};

/**
 * `shareType` is a plain string and isn't tied to the screen's key: the compiler accepts "job" for
 * `community-share-event`.
 */
type Sharing = Recipient & { shareType: string };

export interface SharingParams {
  'community-gifts': Recipient;
  'community-gift-send': Recipient & { giftId: Id; gift?: object };
  'community-share-review': Sharing & { item: object };
  'community-jobs': { id?: Id };
  'community-share-event': Sharing;
  'community-share-profile': Sharing;
  'community-share-group': Sharing;
  'community-share-merchant': Sharing;
  'community-share-product': Sharing;
  'community-share-service': Sharing;
  'community-share-task': Sharing;
  'community-share-quiz': Sharing;
  'community-share-badge': Sharing;
  'community-share-community': Sharing;
  'community-share-follow_us': Sharing;
  'community-share-bazelo_app': Sharing;
  'community-share-mission': Sharing;
  'community-share-brivano_plus': Sharing;
  'community-share-location': Sharing;
  'community-share-course': Sharing;
  'community-share-job': Sharing;
}

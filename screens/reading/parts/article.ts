/*
 * Maps the server's snake_case article record to the camelCase fields that the reading pages use,
 * and derives the type from that mapping.
 */
import { media, numberFrom, recordOf, textFrom } from '@/api/fields';

/** A news article, for the list and the article page. */
export const toArticle = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  category: textFrom('category'),
  color: textFrom('category_color'),
  date: textFrom('date'),
  readTime: textFrom('read_time'),
  teaser: textFrom('teaser'),
  description: textFrom('description'),
  visits: numberFrom('visits'),
  cover: media('image_url'),
  author: textFrom('author'),
  content: textFrom('content'),
});

/**
 * Follows the mapper, so a field added above appears here without a second edit.
 */
export type Article = ReturnType<typeof toArticle>;

import { count, media, recordOf, words } from '../../../api/fields';

/** A news article, for the list and the article page. */
export const toArticle = recordOf({
  id: count('id'),
  title: words('title'),
  category: words('category'),
  color: words('category_color'),
  date: words('date'),
  readTime: words('read_time'),
  teaser: words('teaser'),
  about: words('description'),
  visits: count('visits'),
  cover: media('image_url'),
  author: words('author'),
  content: words('content'),
});

export type Article = ReturnType<typeof toArticle>;

import type { Id, NoParams } from './params';

export interface ReadingParams {
  'news-page': NoParams;
  news: NoParams;

  'blog-detail': {
    /** Links and the studio also use other names for the id. */
    articleId?: Id;
    id?: Id;
    slug?: string;
    postId?: Id;
    image_url?: string;
    title?: string;
    category?: string;
    date?: string;
    read_time?: string;
    teaser?: string;
    visits?: number;
  };

  'creator-tips': NoParams;

  industries: NoParams;

  'transformation-stories': NoParams;
}

import type { Id, None } from './params';

export interface ReadingParams {
  'news-page': None;
  news: None;

  'blog-detail': {
    /** Sent by links and the studio under other names too. */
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

  'creator-tips': None;

  industries: None;

  'transformation-stories': None;
}

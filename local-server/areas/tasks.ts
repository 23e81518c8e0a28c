/*
 * Answers one route with a fixed list of task categories.
 */
import { area } from '../kernel/area';
import { anyone, type RpcRoutes } from '../kernel/routes';

/**
 * Ids follow the position over all rows, so 'SEO' in tenth place has id 10. A name inserted
 * further up would shift the ids after it.
 */
const CATEGORIES = [
  ...['Virtual Assistant', 'Social Media', 'Data Entry', 'Content Writing', 'Transcription'],
  ...['Customer Support', 'Graphic Design', 'Research', 'Email Marketing', 'SEO'],
  ...['Video Editing', 'Photography', 'Translation', 'Web Development', 'Bookkeeping'],
  ...['Tutoring', 'Deliveries', 'Event Support', 'Market Surveys', 'App Testing'],
].map((name, at) => ({ id: at + 1, name }));

const routes: RpcRoutes = {
  '/api/tasks/categories': anyone(() => ({ success: true, categories: CATEGORIES })),
};

export default area({ routes });

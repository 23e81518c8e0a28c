import { anyone, type RpcRoutes } from '../kernel/routes';

const CATEGORIES = [
  ...['Virtual Assistant', 'Social Media', 'Data Entry', 'Content Writing', 'Transcription'],
  ...['Customer Support', 'Graphic Design', 'Research', 'Email Marketing', 'SEO'],
  ...['Video Editing', 'Photography', 'Translation', 'Web Development', 'Bookkeeping'],
  ...['Tutoring', 'Deliveries', 'Event Support', 'Market Surveys', 'App Testing'],
].map((name, at) => ({ id: at + 1, name }));

export const taskRoutes: RpcRoutes = {
  '/api/tasks/categories': anyone(() => ({ success: true, categories: CATEGORIES })),
};

/** Signed-out pages import `featured` and `events` themselves: they need nothing of the rest. */
export { agentRepository } from './agents';
export { courseRepository } from './courses';
export { diamondRepository } from './diamonds';
export { eventsRepository } from './events';
export { publicRepository } from './featured';
export { memberRepository } from './members';
export { merchantRepository } from './merchants';
export { quizRepository } from './quizzes';
export { socialRepository } from './social';

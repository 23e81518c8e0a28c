/** A phone has no tabs, but two pages can start the same work. */
export { runOneByOne as inOneTab } from '@/utils/oneByOne';

/** The build writes it in here. What reads it on phones would come with the first page. */
export const manifest: unknown = JSON.parse(process.env.APP_MANIFEST ?? '{}');

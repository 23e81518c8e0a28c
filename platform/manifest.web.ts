/**
 * The build inserts the manifest here. The package that reads it on phones would make the first
 * page larger.
 */
export const manifest: unknown = JSON.parse(process.env.APP_MANIFEST ?? '{}');

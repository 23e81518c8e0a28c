import { record, text } from '@/utils/json';
import { manifest } from './manifest';
import { pageOrigin } from './pageOrigin';

const build = record(manifest);
const extra = record(build.extra);
const originFrom = (value: unknown) => text(value).replace(/\/+$/, '');

/** Scheme and host of the backend, the chat service and the media, without a "/" at the end. */
export const BACKEND_ORIGIN = pageOrigin() ?? originFrom(extra.backendOrigin);

/**
 * Scheme and host of the public web pages and of shared links. Without a website, the backend's.
 */
export const PUBLIC_WEB_ORIGIN = originFrom(extra.publicWebOrigin) || BACKEND_ORIGIN;

/** Where members can email Brivano support. */
export const SUPPORT_EMAIL = text(extra.supportEmail);

/** The website of the app for shops. */
export const BAZELO_ORIGIN = originFrom(extra.bazeloOrigin);

/** A public map in the web. */
export const MAPS = 'https://www.google.com/maps';
/** Searches for places on that map. */
export const MAPS_SEARCH = `${MAPS}/search/`;

/** The account that creators tag in their videos. */
export const TIKTOK_HANDLE = text(extra.tiktokHandle);

export const APP_VERSION = text(build.version, '0');
export const DISTRIBUTION = text(extra.distribution, 'direct');
export const IS_PLAY_BUILD = DISTRIBUTION === 'play';
export const APK_DOWNLOAD_URL = `${BACKEND_ORIGIN}/downloads/brivano-latest.apk`;

/** Members who signed up without an email address have one at this domain, which nobody reads. */
export const SYNTHETIC_EMAIL_DOMAIN = text(extra.syntheticEmailDomain);

/** Identifies this app to the push service. Empty if there is none. */
export const PUSH_PROJECT_ID = text(extra.pushProjectId);

/** Google's web client for this app, and where Google asks the member for consent. */
export const GOOGLE_CLIENT_ID = text(extra.googleClientId);
export const GOOGLE_REDIRECT_URI = `${BACKEND_ORIGIN}/response`;
export const GOOGLE_AUTH_ORIGIN = originFrom(extra.googleAuthOrigin) || BACKEND_ORIGIN;

/**
 * On phones, the map needs a key in the build. In browsers, it loads its pictures from `MAP_TILES`,
 * if that is set.
 */
export const HAS_MAP = pageOrigin() !== undefined || extra.hasMap === true;
export const MAP_TILES = text(extra.mapTiles);
export const MAP_CREDIT = text(extra.mapCredit);

/** Other services on which members have profiles. */
export const PROFILE_ORIGINS = {
  tiktok: 'https://www.tiktok.com',
  instagram: 'https://www.instagram.com',
  x: 'https://x.com',
  facebook: 'https://www.facebook.com',
  youtube: 'https://www.youtube.com',
  linkedin: 'https://www.linkedin.com',
} as const;

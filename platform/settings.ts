import { record, text } from '../utils/json';
import { manifest } from './manifest';
import { pageOrigin } from './pageOrigin';

const build = record(manifest);
const extra = record(build.extra);
const origin = (value: unknown) => text(value).replace(/\/+$/, '');

/** Scheme and host of the backend, the chat service and the media; no "/" at the end. */
export const BACKEND_ORIGIN = pageOrigin() ?? origin(extra.backendOrigin);

/** Scheme and host of the public web pages and of shared links: the backend's without a site. */
export const PUBLIC_WEB_ORIGIN = origin(extra.publicWebOrigin) || BACKEND_ORIGIN;

/** Answers members who write an e-mail. */
export const SUPPORT_EMAIL = text(extra.supportEmail);

/** The home of the app for shops. */
export const BAZELO_ORIGIN = origin(extra.bazeloOrigin);

/** A public map in the web. */
export const MAPS = 'https://www.google.com/maps';
/** Finds places on it. */
export const MAPS_SEARCH = `${MAPS}/search/`;

/** The account that creators tag in their videos. */
export const TIKTOK_HANDLE = text(extra.tiktokHandle);

export const APP_VERSION = text(build.version, '0');
export const DISTRIBUTION = text(extra.distribution, 'direct');
export const IS_PLAY_BUILD = DISTRIBUTION === 'play';
export const APK_DOWNLOAD_URL = `${BACKEND_ORIGIN}/downloads/brivano-latest.apk`;

/** Members who signed up without an e-mail address have one here that nobody reads. */
export const SYNTHETIC_EMAIL_DOMAIN = text(extra.syntheticEmailDomain);

/** Names this app to the push service; empty where none is set up. */
export const PUSH_PROJECT_ID = text(extra.pushProjectId);

/** Google's web client of this app, and where Google asks for consent. */
export const GOOGLE_CLIENT_ID = text(extra.googleClientId);
export const GOOGLE_REDIRECT_URI = `${BACKEND_ORIGIN}/response`;
export const GOOGLE_AUTH_ORIGIN = origin(extra.googleAuthOrigin) || BACKEND_ORIGIN;

/** A phone's map needs a key of the build; a browser's takes its pictures from an address, if any. */
export const HAS_MAP = pageOrigin() !== undefined || extra.hasMap === true;
export const MAP_TILES = text(extra.mapTiles);
export const MAP_CREDIT = text(extra.mapCredit);

/** Where members have profiles elsewhere. */
export const PROFILE_ORIGINS = {
  tiktok: 'https://www.tiktok.com',
  instagram: 'https://www.instagram.com',
  x: 'https://x.com',
  facebook: 'https://www.facebook.com',
  youtube: 'https://www.youtube.com',
  linkedin: 'https://www.linkedin.com',
} as const;

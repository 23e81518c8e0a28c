/**
 * Fixed switches, widened to `boolean` so that checks compile with either value.
 */
export const V1_TRANSFERS_ENABLED: boolean = true;
export const V1_BAZELO_APPS_ENABLED: boolean = false;

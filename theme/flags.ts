export const TRANSFERS_ENABLED: boolean = true;
export const BAZELO_APPS_ENABLED: boolean = false;

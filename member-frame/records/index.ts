export * from './diamonds';
export * from './learning';
export * from './marketplace';
export * from './members';
export * from './previews';

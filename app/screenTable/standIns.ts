import type { ComponentType } from 'react';
import type { RouteKey } from '@/utils/routes';
import type { Row } from './row';

/** For tests: the table with other screens under some keys, which are given the same props. */
export function withStandIns(
  routes: Record<RouteKey, Row>,
  // biome-ignore lint/suspicious/noExplicitAny: each takes the props of its row
  standIns: Partial<Record<RouteKey, ComponentType<any>>>,
): Record<RouteKey, Row> {
  const replacements = Object.entries(standIns).map(([key, standIn]) => {
    const screen = Object.assign(standIn, { load: async () => standIn });
    return [key, { ...routes[key as RouteKey], screen }];
  });
  return { ...routes, ...Object.fromEntries(replacements) };
}

// Not imported from `expo` itself, which would make the first page larger.
import registerRootComponent from 'expo/src/launch/registerRootComponent';
import type { ComponentType } from 'react';

/**
 * Renders in a later task, so that the browser can start to load the first page's script before.
 */
export const showRoot = (Root: ComponentType) => setTimeout(() => registerRootComponent(Root));

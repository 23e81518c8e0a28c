// Not imported from `expo` itself, which would make the first page larger.
import registerRootComponent from 'expo/src/launch/registerRootComponent';
import type { ComponentType } from 'react';

/** Renders a moment later, so that the first page's script is already loading meanwhile. */
export const showRoot = (Root: ComponentType) => setTimeout(() => registerRootComponent(Root));

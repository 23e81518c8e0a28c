// Not from `expo` itself: all the rest of it would come with the first page.
import registerRootComponent from 'expo/src/launch/registerRootComponent';
import type { ComponentType } from 'react';

/** A moment later: the first page's script is on its way while the browser reads what draws it. */
export const showRoot = (Root: ComponentType) => setTimeout(() => registerRootComponent(Root));

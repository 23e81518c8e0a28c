/*
 * Starts the app first, then shows its root component.
 */
import { App, startApp } from './app/App';
import { showRoot } from './platform/root';

startApp();
showRoot(App);

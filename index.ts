import { App, start } from './app/App';
import { showRoot } from './platform/root';

start();
showRoot(App);

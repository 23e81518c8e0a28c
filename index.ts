import { registerRootComponent } from 'expo';
import { App, start } from './app/App';

start();
registerRootComponent(App);

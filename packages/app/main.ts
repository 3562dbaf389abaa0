import { registerRootComponent } from 'expo';
import { QuelvarApp } from '#/app/QuelvarApp';

registerRootComponent(QuelvarApp);

import type { Ng2StateDeclaration } from '@uirouter/angular';
import { lazyScreen } from './lazyScreen';

export const states: Ng2StateDeclaration[] = [
  lazyScreen(
    { name: 'start', url: '' },
    async () => (await import('@/Authenticate/Login/login')).LoginController,
  ),
];

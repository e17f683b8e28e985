/*
 * Runs the lock against a real router. A second record is refused while the lock holds, yet a
 * reload and a move to another state pass, and destroying the injector that plays the screen lifts
 * it.
 */
import { DestroyRef, EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { LockPageService } from './lockPageService';

it('keeps a locked screen on its record until it is left', async () => {
  const states = [{ name: 'review', url: '/review/:id' }, { name: 'home' }];
  TestBed.configureTestingModule({ imports: [UIRouterModule.forRoot({ states, useHash: true })] });
  const router = TestBed.inject(StateService);
  const screen = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  // A refused change rejects its promise, so the rejection is swallowed here and the outcome is
  // read from the router's parameters.
  const edit = (id: string) => router.go('review', { id }).catch(() => undefined);

  await edit('1');
  TestBed.inject(LockPageService).lockPage(screen.get(DestroyRef));
  await edit('2');
  expect(router.params['id']).toBe('1');
  await router.reload();
  await router.go('home');
  expect(router.current.name).toBe('home');

  screen.destroy();
  await edit('1');
  await edit('2');
  expect(router.params['id']).toBe('2');
});

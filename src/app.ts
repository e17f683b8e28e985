/*
 * The root component: a bare shell whose outlet shows whatever state the router is in.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';

@Component({
  selector: 'sv-app',
  template: '<ui-view />',
  imports: [UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class App {}

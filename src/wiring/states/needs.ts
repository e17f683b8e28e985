import type { Transition } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';

/**
 * Goes back when a screen is entered without any of the parameters that hold its record, as after a reload
 * of its address.
 */
export const needs =
  (...anyOf: string[]) =>
  (transition: Transition): boolean => {
    if (anyOf.some((name) => transition.params()[name])) return true;
    void transition.injector().get<HistoryService>(HistoryService).goBack();
    return false;
  };

import { maintenanceMarker } from '@/wiring/settings';

/** In maintenance the server answers everything with one page. Data that happens to hold its mark is no such page. */
export function isMaintenancePage(body: unknown): boolean {
  // JSON is told by its first character, so that a long list isn't searched.
  return typeof body === 'string' && !/^\s*[{["]/.test(body.slice(0, 20)) && body.includes(maintenanceMarker);
}

import { maintenanceMarker } from '@/wiring/settings';

/** In maintenance the server answers everything with one page. Data that happens to hold its mark is no such page. */
export function isMaintenancePage(body: unknown): boolean {
  return typeof body === 'string' && body.includes(maintenanceMarker) && !isJson(body);
}

function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

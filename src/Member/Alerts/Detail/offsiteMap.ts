import { sameText } from '@/common/Utils/sameText';
import type { MapArea, MapContents } from '@/common/Widgets/map/mapContents';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { type Geofence, readGeofence } from '@/domain/TimeClock/geofence';

type OffsiteAlert = Pick<EmployeeAlertView, 'lat' | 'lng' | 'accuracy' | 'geofence' | 'onCheckOut'>;

/** Where somebody was, against the fence of their building as it was then. */
export function offsiteMap({ lat, lng, accuracy, geofence, onCheckOut }: OffsiteAlert): MapContents {
  const fence = readGeofence(geofence);
  return {
    position: { lat: Number(lat), lng: Number(lng) },
    label: [sameText(onCheckOut, '1') ? 'Check Out' : 'Check In'],
    accuracy: Number(accuracy) || undefined,
    fence: fence ? { area: areaOf(fence), label: ['Building'] } : undefined,
  };
}

function areaOf(fence: Geofence): MapArea {
  if (Array.isArray(fence)) return { corners: fence };
  const { centerLat: lat, centerLng: lng, radius } = fence;
  return { center: { lat, lng }, radius };
}

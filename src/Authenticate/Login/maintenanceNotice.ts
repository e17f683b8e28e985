export interface MaintenanceNotice {
  isActive: boolean;
  /** Markup. */
  message1: string;
  message2: string;
}

export const noMaintenance: MaintenanceNotice = { isActive: false, message1: '', message2: '' };

/** The server's notice has its switch and its two messages in lines 5 to 7, each between two colons. */
export function parseMaintenanceNotice(file: string): MaintenanceNotice {
  const lines = file.split('\n');
  if (lines.length < 7) throw new Error('The maintenance notice is too short');
  const [isActive, message1, message2] = lines.slice(4, 7).map((line) => line.split(':')[1] ?? '');
  return { isActive: Number(isActive) === 1, message1, message2 };
}

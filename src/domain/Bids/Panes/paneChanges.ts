import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { PaneCountField, PaneLine } from '../Records/windowRows';
import type { Numeric } from '../Records/wire';

/** A bid's pane lines after a write. A new line of another bid is let in too: no floor of this one will show it. */
export function linesWithChange(lines: PaneLine[], change: Change): PaneLine[] {
  const { id, field, value, paneInfo, rf_ids } = change.fields as {
    id: string;
    field: PaneCountField;
    value: Numeric;
    paneInfo: PaneLine;
    rf_ids: string[];
  };
  switch (change.target.split('?')[0]) {
    case 'saveCount':
      return patched(lines, id, { [field]: value });
    case 'savePaneCount':
      return paneInfo.id ? patched(lines, paneInfo.id, paneInfo) : withNewLine(lines, paneInfo, change);
    case 'delete':
      return lines.filter((line) => !sameText(line.id, id));
    case 'deleteByReportFloorIds':
      return lines.filter((line) => !rf_ids.includes(line.report_floor_id));
    default:
      return lines;
  }
}

const patched = (lines: PaneLine[], id: string, fields: Partial<PaneLine>) =>
  lines.map((line) => (sameText(line.id, id) ? { ...line, ...fields } : line));

const compared = ['report_floor_id', 'windowtype_id', 'description', 'panes', 'screens', 'grids', 'hwd'];

/** The reply holds no id, so only its fields tell whether the answer has the line already. */
function withNewLine(lines: PaneLine[], line: PaneLine, { saved, mayBeSaved }: Change): PaneLine[] {
  const isAlike = (other: PaneLine) =>
    other.id && compared.every((name) => `${other[name] ?? ''}` === `${line[name] ?? ''}`);
  return (saved || mayBeSaved) && lines.some(isAlike) ? lines : [...lines, line];
}

export function newLineOf({ target, fields }: Change): PaneLine | undefined {
  const line = target === 'savePaneCount' ? (fields['paneInfo'] as PaneLine) : undefined;
  return line?.id ? undefined : line;
}

import { Injectable } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';

type Flag = string | number | null;

interface DropdownRow {
  isCommercial?: Flag;
  isActive?: Flag;
  isLink?: Flag;
  isSelect?: unknown;
  isNewOp?: unknown;
}

/** The groups of customers as people read them. A drop-down's own groups come from `customerGroups`. */
@Injectable({ providedIn: 'root' })
export class CustomerDropdownService {
  /** The first, without a name, is for the rows that belong to no group. */
  getFilters(): string[] {
    return [
      '',
      'commercial - active',
      'residential - active',
      'commercial - inactive',
      'residential - inactive',
    ];
  }

  getCommercialFilters(): string[] {
    return this.getFilters().filter((name) => name.startsWith('commercial'));
  }

  getResidentialFilters(): string[] {
    return this.getFilters().filter((name) => name.startsWith('residential'));
  }

  setOptGroups(row: DropdownRow): string {
    if (Number(row.isLink) || row.isSelect || row.isNewOp) return '';
    const kind = sameText(row.isCommercial, 1) ? 'commercial' : 'residential';
    return `${kind} - ${sameText(row.isActive, 1) ? 'active' : 'inactive'}`;
  }
}

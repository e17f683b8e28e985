import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { onChange } from '@/common/Utils/onChange';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { siteroot } from '@/wiring/settings';
import {
  highlightImage,
  serviceHighlights,
  systemPages,
  type ServiceHighlightKey,
  type SystemPageKey,
} from '../highlights';
import type { ProposalData } from '../printOptions';
import { ChoiceBox } from './choiceBox';
import type { SampleKind } from './sampleCheck';

/** A ticket or inspection template of the bid. */
export interface SampleTemplate {
  id: string;
  name: string;
}

const samples = {
  includeTicket: {
    kind: 'ticket',
    field: 'sampleTicket',
    label: 'Sample ticket',
    addNewText: '+ New Ticket Template',
  },
  includeInspection: {
    kind: 'inspection',
    field: 'sampleInspection',
    label: 'Sample inspection',
    addNewText: '+ New Inspection Template',
  },
} as const;

/** The highlight and sample pages of a janitorial proposal, in two cards that open. */
@Component({
  selector: 'sv-highlight-choices',
  templateUrl: './highlightChoices.html',
  styleUrl: './highlightChoices.scss',
  imports: [ChoiceBox, FilterSelect, FoldingSection],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HighlightChoices {
  readonly data = input.required<ProposalData>();
  readonly templates = input.required<Record<SampleKind, readonly SampleTemplate[]>>();
  /** The sources of the system pages' pictures, where they can be viewed. */
  readonly pictures = input<readonly string[]>();
  /** The sample whose template is missing. */
  readonly marked = input<SampleKind>();
  /** The choices that need measurements, which the bid doesn't have. */
  readonly locked = input<readonly string[]>([]);

  readonly changed = output<Partial<ProposalData>>();
  readonly refused = output();
  /** Asks for a system page, or for the two versions of a service page, by position. */
  readonly viewed = output<number>();
  readonly compared = output<number>();
  readonly newTemplate = output<SampleKind>();

  protected readonly systemPages = systemPages;
  protected readonly serviceHighlights = serviceHighlights;
  protected readonly systemCount = computed(() =>
    countOf([!!this.data().job, ...systemPages.map(({ key }) => !!this.data()[key])]),
  );
  protected readonly serviceCount = computed(() =>
    countOf(serviceHighlights.map(({ key }) => !!this.data()[key]?.checked)),
  );

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    onChange(this.marked, (marked) => {
      if (marked) host.querySelector(`#${marked}SampleSelect`)?.scrollIntoView({ block: 'center' });
    });
  }

  protected sampleOf(key: SystemPageKey) {
    return key === 'includeTicket' || key === 'includeInspection' ? samples[key] : undefined;
  }

  protected set<Key extends keyof ProposalData>(key: Key, value: ProposalData[Key]): void {
    this.changed.emit({ [key]: value });
  }

  protected tickService(key: ServiceHighlightKey, checked: boolean): void {
    this.changed.emit({ [key]: { ...this.data()[key], checked } });
  }

  protected servicePicture({ key, file }: (typeof serviceHighlights)[number]): string {
    return siteroot + highlightImage(file, this.data()[key]?.isAlt ? '_Alternative' : '');
  }
}

const countOf = (choices: boolean[]) => `${choices.filter(Boolean).length} of ${choices.length}`;

/*
 * Mounts the tasks page beside the mobile menu, with a fake screen state and a fake note writer,
 * and checks what becomes of an open note when a sync changes the stored one. `openNote` does the
 * setup up to the open note and hands back the text box, the sync, the menu's "Save" and the notes
 * that reached the writer. The last test asks instead whether an alert may interrupt the screen.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { ModalService } from '@/common/Dialogs/modalService';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { ChecklistScreenState } from '../checklistScreenState';
import { ChecklistTasksCtrl } from './checklistTasks';
import { NoteWriter, type AreaNote } from './noteWriter';

@Component({
  template: '<sv-main-menu-mobile /><sv-checklist-tasks />',
  imports: [ChecklistTasksCtrl, MainMenuMobile],
})
class Page {}

const openMessage = () => ({ result: Promise.resolve(0) });

/** The note of an area is open when a sync brings the one that a colleague has written. */
async function openNote({ ticksFirst = false } = {}) {
  // Builds new objects on each call, so setting the signal counts as a change and the stored note
  // is worked out again.
  const areaWith = (notes: string) => [{ area: { id: '5', notes }, tasks: [{ id: '1' }], images: [] }];
  const areas = signal(areaWith('Old'));
  const sent: unknown[] = [];
  const save = async ({ notes }: AreaNote) => {
    sent.push(notes);
    return { outcome: 'saved', data: undefined };
  };
  // One signal serves as `areas` and as the loaded value, so a single `set` in `sync` reaches
  // both. There is no `kind`, so the page doesn't take this for a blueprint and saves without
  // asking for a connection.
  const state = {
    areas,
    params: { allowRead: true, allowWrite: true },
    load: { state: () => 'filled', value: areas },
    ticked: signal(new Set()),
    showHeader: signal(''),
    nameLanguage: () => null,
    changeNote: () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      ListTranslations,
      MemberFrame,
      { provide: ChecklistScreenState, useValue: state },
      { provide: ModalService, useValue: { openSaveModal: () => undefined, openMessage } },
      { provide: NoteWriter, useValue: { save } },
    ],
  });
  await startApp();
  Object.assign(TestBed.inject(UIRouterGlobals).params, { checklistAreasToChecklist: { id: '5' } });
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Has to come before the note is opened, which takes the place of the tasks and their
  // checkboxes.
  if (ticksFirst) page.querySelector<HTMLElement>('[type=checkbox]')!.click();
  page.querySelector<HTMLElement>('[aria-label="Read the note"]')!.click();
  await fixture.whenStable();
  const box = page.querySelector('textarea')!;
  const sync = () => {
    areas.set(areaWith('New'));
    return fixture.whenStable();
  };
  // Reads the menu option at the moment of the tap, because the page fills the frame anew when the
  // note opens or closes.
  const tapSave = () => TestBed.inject(MemberFrame).menuOption().click!(false);
  return { box, sync, tapSave, sent };
}

it("leaves a colleague's note alone when the open one wasn't edited", async () => {
  const { box, sent, sync, tapSave } = await openNote();
  await sync();
  expect(box.value).toBe('New');
  await tapSave();
  // An unedited note is passed on as undefined, so nothing reaches the writer.
  expect(sent).toEqual([]);
});

it('keeps what was typed over it', async () => {
  const { box, sent, sync, tapSave } = await openNote();
  box.value = 'Typed';
  box.dispatchEvent(new Event('input'));
  await sync();
  // "Typed" differs from the "Old" it started from, so "New" doesn't replace it.
  expect(box.value).toBe('Typed');
  await tapSave();
  expect(sent).toEqual(['Typed']);
});

it.each([true, false])(
  'asks before an alert drops the ticks behind it, if there are any: %s',
  async (ticksFirst) => {
    // The open note is unedited in both cases, so only the tick made before it can tell them
    // apart.
    await openNote({ ticksFirst });
    expect(await TestBed.inject(CheckChangesService).mayInterrupt()).toBe(!ticksFirst);
  },
);

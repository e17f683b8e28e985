/*
 * Runs the ContentEditable directive in a small host component, with ngModel bound to a signal,
 * and checks both directions: what a stored note looks like in the element, and what an edit
 * writes back to the signal. An edit is simulated by replacing the element's markup and sending
 * the input event the directive listens for.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { ContentEditable } from './contentEditable';

@Component({
  selector: 'sv-test-notes',
  template: `<div svContentEditable stripBr [(ngModel)]="notes"></div>`,
  imports: [ContentEditable, FormsModule],
})
class TestNotes {
  readonly notes = signal(
    '<b style="color: red">Gate</b><script>hacked()</script><img src="x" onerror="hacked()">',
  );
}

async function showNotes(stored?: string) {
  const fixture = TestBed.createComponent(TestNotes);
  if (stored) fixture.componentInstance.notes.set(stored);
  // Forms write a model's value to its control in a later microtask, so the area is still empty
  // before this wait.
  await fixture.whenStable();
  const area = fixture.nativeElement.querySelector('div') as HTMLElement;
  const edit = (markup: string) => {
    area.innerHTML = markup;
    area.dispatchEvent(new Event('input'));
  };
  return { area, edit, notes: fixture.componentInstance.notes };
}

it('notes are cleaned both ways, and emptied notes are empty', async () => {
  const { area, edit, notes } = await showNotes();
  expect(area.innerHTML).toBe('<b style="color: red">Gate</b>');

  edit('Gate<br>2<img src="x">');
  expect(notes()).toBe('Gate<br>2');

  edit('<br>');
  expect(notes()).toBe('');
});

it('notes that were typed elsewhere are edited with their lines and all that was typed', async () => {
  const { area, edit, notes } = await showNotes('Gate <A>\nDog');
  expect(area.innerHTML).toBe('Gate &lt;A&gt;<br>Dog');
  edit(`${area.innerHTML}s`);
  expect(notes()).toBe('Gate &lt;A&gt;<br>Dogs');
});

it('an edit that is undone gives back the stored notes, with their picture', async () => {
  const { area, edit, notes } = await showNotes();
  const [stored, shown] = [notes(), area.innerHTML];
  // Without this first edit, the next one would equal the markup last seen and be ignored, and the
  // test would pass with nothing written back.
  edit(`${shown}x`);
  edit(shown);
  expect(notes()).toBe(stored);
});

it('a spelling correction is left to the browser, which knows the word that it replaces', async () => {
  const { area } = await showNotes();
  // It must be cancelable, or defaultPrevented would stay false even if the directive had called
  // preventDefault.
  const correction = Object.assign(new Event('beforeinput', { cancelable: true }), {
    inputType: 'insertReplacementText',
    dataTransfer: { getData: () => '' },
  });
  area.dispatchEvent(correction);
  expect(correction.defaultPrevented).toBe(false);
});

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

it('notes are cleaned both ways, and emptied notes are empty', async () => {
  const fixture = TestBed.createComponent(TestNotes);
  await fixture.whenStable();
  const area = fixture.nativeElement.querySelector('div') as HTMLElement;
  expect(area.innerHTML).toBe('<b style="color: red">Gate</b>');

  area.innerHTML = 'Gate<br>2<img src="x">';
  area.dispatchEvent(new Event('input'));
  expect(fixture.componentInstance.notes()).toBe('Gate<br>2');

  area.innerHTML = '<br>';
  area.dispatchEvent(new Event('input'));
  expect(fixture.componentInstance.notes()).toBe('');
});

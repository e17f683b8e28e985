/*
 * Compares what `cleanMarkup` returns with exact strings, first for markup that must pass
 * unchanged, then for markup that must lose something. A small host component then shows that the
 * directive cleans its text too and follows later changes of it.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { cleanMarkup } from './cleanMarkup';
import { Markup } from './markup';

// The styles are written as "name: value" and divided by "; ", because the cleaner joins the
// declarations again in that form.
it.each([
  'Key at the desk<br>Dog &lt;bites&gt;',
  '<p style="text-align: center; margin-left: 40px">Dear <strong>Ana</strong>,</p><ol start="2"><li><u>Floors</u></li></ol>',
  '<span style="color: rgb(200, 0, 0); font-size: 14pt">Gate</span> <font color="#ff0000">4711</font>',
  '<table><tbody><tr><td colspan="2"><a href="tel:5035550100">Call</a></td></tr></tbody></table>',
])('keeps %s', (markup) => expect(cleanMarkup(markup)).toBe(markup));

// A tag that isn't allowed usually leaves its words, as the button does, but `style` and `script`
// go with their content. A link without an allowed address stays as a bare `a`.
it.each([
  ['a<style>body { display: none }</style><script>steal()</script>', 'a'],
  ['<form action="https://evil.example"><input type="password"><button>Go</button></form>', 'Go'],
  [
    '<div style="position: fixed; inset: 0; color: red; z-index: 9">a</div>',
    '<div style="color: red">a</div>',
  ],
  ['<p style="margin-left: -90px; font-size: 900px; transform: scale(9)">a</p>', '<p>a</p>'],
  ['<p style="background: url(//evil.example); color: var(--sv-ink)">a</p>', '<p>a</p>'],
  [
    '<p class="cdk-overlay-container" id="tabsHeader" role="alert" data-x="1" popover onclick="steal()">a</p>',
    '<p>a</p>',
  ],
  ['a<img src="//evil.example"><video src="//evil.example"></video><iframe></iframe><svg></svg>', 'a'],
  ['<a href="javascript:steal()">a</a><a href="#/login">b</a>', '<a>a</a><a>b</a>'],
  [
    '<a href="https://a.example" target="_top">a</a>',
    '<a href="https://a.example" target="_blank" rel="noopener noreferrer">a</a>',
  ],
])('cleans %s', (markup, cleaned) => expect(cleanMarkup(markup)).toBe(cleaned));

@Component({ selector: 'sv-test-markup', template: `<div [svMarkup]="text()"></div>`, imports: [Markup] })
class TestMarkup {
  readonly text = signal<string | null>('<b class="title" style="color: red">Gate</b>');
}

it('shows markup cleaned, and nothing when there is none', async () => {
  const fixture = TestBed.createComponent(TestMarkup);
  await fixture.whenStable();
  const box = fixture.nativeElement.querySelector('div') as HTMLElement;
  expect(box.innerHTML).toBe('<b style="color: red">Gate</b>');

  // "<A>" alone is no sign of markup, so the text counts as typed: its brackets are escaped and
  // its line break becomes a `br`.
  fixture.componentInstance.text.set('Gate <A>\nDog');
  await fixture.whenStable();
  expect(box.innerHTML).toBe('Gate &lt;A&gt;<br>Dog');

  fixture.componentInstance.text.set(null);
  await fixture.whenStable();
  expect(box.innerHTML).toBe('');
});

/*
 * Clicks real links in the page, with the guard installed once for all rows, and checks by
 * `defaultPrevented` which schemes it holds back.
 */
import { guardLinks } from './guardLinks';

guardLinks(document);

it.each([
  ['tel:+15550100', true],
  ['sms:+15550100', true],
  ['mailto:a@b.example', true],
  ['https://site.example/', true],
  ['#/member/home', true],
  ['javascript:alert(1)', false],
  ['JavaScript:alert(1)', false],
  ['data:text/html,x', false],
  ['intent://x#Intent;end', false],
])('a link to %s is followed: %s', (href, followed) => {
  const link = document.createElement('a');
  link.setAttribute('href', href);
  link.innerHTML = '<b>Call</b>';
  document.body.append(link);
  const event = new MouseEvent('click', { bubbles: true, cancelable: true });
  // The browser itself must not go there in a test.
  let isStopped = false;
  // On `window` and while bubbling, so it runs after the guard's capture on the document: it notes
  // the guard's verdict before preventing the click itself.
  window.addEventListener(
    'click',
    (click) => {
      isStopped = click.defaultPrevented;
      click.preventDefault();
    },
    { once: true },
  );
  link.querySelector('b')?.dispatchEvent(event);
  expect(!isStopped).toBe(followed);
  link.remove();
});

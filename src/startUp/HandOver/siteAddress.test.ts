/*
 * Pins down that the whole origin has to match, scheme included, before path and hash decide
 * between site and app. In the row with `@`, site.example is merely the user part and the host is
 * evil.example.
 */
import { destinationOf } from './siteAddress';

it.each([
  ['https://site.example/Mobile/#/member/home', 'app'],
  ['https://site.example/Mobile/?v=2#/login?app=Y', 'app'],
  ['https://site.example/modules/janitorial/_/task/info', 'site'],
  ['https://site.example/help?from=/Mobile/#/member/home', 'site'],
  ['https://evil.example/Mobile/#/member/home', 'elsewhere'],
  ['https://site.example.evil.example/', 'elsewhere'],
  ['https://site.example@evil.example/', 'elsewhere'],
  ['http://site.example/', 'elsewhere'],
  ['about:blank', 'elsewhere'],
  ['', 'elsewhere'],
])('%s leads to: %s', (address, kind) => {
  expect(destinationOf(address, 'https://site.example').kind).toBe(kind);
});

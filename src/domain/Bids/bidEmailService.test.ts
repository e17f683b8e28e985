/*
 * Runs one set of preferences through the placeholder filling and compares the same object
 * afterwards, since the method returns nothing and rewrites its argument.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { BidEmailService } from './bidEmailService';

it('fills every placeholder with its value as it stands, and breaks lines only at <br>', async () => {
  await startApp();
  const preferences = {
    emailSubject: '<buildingname>, <buildingname>, <BuildingName>',
    emailBody: 'Dear <primarycontactfirstname>,<br>\r\n<buildingaddress>\n: <companyphone>',
  };
  // No street, city or first name is given, so the address begins at the state and the greeting
  // stays blank.
  const bid = { report__bulidingname: 'A$& B', report__state: 'OR', report__zip: '97205' };
  TestBed.inject(BidEmailService).replaceHTMLTags({}, '555', preferences, bid);
  expect(preferences).toEqual({
    emailSubject: 'A$& B, A$& B, <BuildingName>',
    emailBody: 'Dear ,\nOR 97205: 555',
  });
});

/*
 * Checks that creating the sent list clears the stored e-mail id. The entry has to be written
 * before the component is created, because the constructor does the clearing; afterwards the
 * storage must answer null.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { emailHistoryIdConst } from '@/wiring/storageKeys';
import { FollowUpLists } from '../followUpLists';
import { FollowUpSentController } from './followUpSent';

it("forgets whose attachment was viewed, or the bid's tab would show that e-mail again", async () => {
  TestBed.configureTestingModule({ providers: [MemberFrame, FollowUpLists] });
  const { storage } = await startApp();
  storage.set(emailHistoryIdConst, { module: 'followUp', id: '5' });
  TestBed.createComponent(FollowUpSentController);
  expect(storage.get(emailHistoryIdConst)).toBeNull();
});

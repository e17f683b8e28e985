/*
 * Adds the surroundings of inspection 200, which addFindings must have created before. Everything
 * on the day of the visit is placed by hour on day -5, so that the time line, photos, timesheets
 * and signatures agree with each other. The e-mail follows a day later, and its history entry is
 * brought up to date last.
 */
import { findUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { inspectionMail } from '../../tables/email/mailKinds.ts';
import { recordSent } from '../../tables/email/recordSent.ts';
import {
  historyImage,
  inspection,
  inspectionHistory,
  inspectionSignatures,
} from '../../tables/inspections/tables.ts';
import { signIn } from '../../tables/site/tables.ts';
import { timesheet } from '../../tables/timeClock/tables.ts';
import { companyTime } from '../days.ts';
import { putPicture } from '../images/pictures.ts';
import { worked } from '../timeClock/timeClock.ts';

/** What the inspection behind the ticket has beside its ratings: a time line, photos, signatures and an e-mail. */
export function inspectionPaperwork(site: Site) {
  const user = findUser(site, site.own.first(signIn, { username: 'master' })?.['accessId'])!;
  const records = site.records(user.account);
  const inspected = records.first(inspection, { inspectionNumber: '200' })!;
  const inspectionId = String(inspected['id']);
  // Returns the id of the new entry, which the photos below need to attach themselves to.
  const add = (historyType: string, userAccessId: string, hour: number, comment?: string) =>
    records.create(inspectionHistory, {
      inspectionId,
      historyType,
      userAccessId,
      comment,
      date: companyTime(-5, hour),
    })['id'];

  add('created', '61', 8);
  add('started', '65', 16);
  add('comment', '65', 16.2, 'Dr. Wong walked with me. She asked for the entrance to be done before 7 am.');
  const inspectionHistoryId = add('images added', '65', 16.3);
  ['building', 'wetFloor'].forEach((picture, at) => {
    // Both photos carry the same second, so the place at the end keeps their names apart. The row
    // and the stored picture must have the same name.
    const name = `${Math.floor(Date.parse(companyTime(-5, 16.3)) / 1000)}-${at}`;
    records.create(historyImage, { inspectionHistoryId, name });
    putPicture(site, picture, `Inspections/${inspectionId}`, name);
  });
  add('completed', '65', 16.7);
  // Timesheets take employee ids, while the history takes login ids: 85 here is the same person as
  // 65 above. The const assertion keeps each pair a string and a number for worked.
  for (const [employeeId, minutes] of [
    ['85', 45],
    ['83', 30],
  ] as const)
    records.create(timesheet, {
      ...worked(inspectionId, employeeId, -5, 16, minutes),
      taskType: 'Inspection',
    });

  putPicture(site, 'signatureEmma', `Inspections/${inspectionId}`, 'Inspector');
  putPicture(site, 'signatureAna', `Inspections/${inspectionId}`, 'Customer');
  // 16.6 and 16.65 are 16:36 and 16:39, between the photos at 16:18 and the completion at 16:42.
  records.create(inspectionSignatures, {
    inspectionId,
    inspectorName: 'Emma Tremblay',
    customerName: 'Dr. Ana Wong',
    inspectorTime: companyTime(-5, 16.6),
    customerTime: companyTime(-5, 16.65),
  });

  const email = recordSent(records, inspectionMail, {
    email: {
      ...inspectionMail.about(inspected, site.recordsFor(user)),
      userAccessId: user.accessId,
      emailDate: companyTime(-4, 9),
      emailSubject: 'Inspection of Harbor Dental',
      emailMessage: 'Hello Ana,\n\nWe have inspected Harbor Dental. The link below shows what we found.',
    },
    recipients: [
      {
        emailAddress: 'frontdesk@harbordental.example',
        statusType: 'Opened',
        statusDate: companyTime(-4, 11),
      },
    ],
    fileNames: [],
  });
  inspectionMail.afterSend!(records, email);
  // Finds the entry by the e-mail's id, so afterSend must have written it by now.
  const entry = records.first(inspectionHistory, { emailId: email['id'] })!;
  records.save(inspectionHistory, entry['id'], { statusType: 'Opened' });
}

/*
 * Adds three sent e-mails to the checklist history, two for the newer of two results and one for
 * the older. The newer result first gets a note and two photos in one of its areas, so these are
 * stored before its sheets are made. Sender, date and the send function come from demoMail.
 */
import { checklistSheet } from '../../pages/mail/checklistSheet.ts';
import type { Site } from '../../site.ts';
import type { Fields, Row } from '../../store/table.ts';
import { areasOf, shownChecklists } from '../../tables/checklists/checklists.ts';
import { areaImage, areaOfChecklist, checklist } from '../../tables/checklists/tables.ts';
import { sentChecklists as history } from '../../tables/email/histories.ts';
import { daysFromNow } from '../days.ts';
import { demoMail } from '../email/demoMail.ts';
import { putPicture } from '../images/pictures.ts';

const note = 'Two tiles behind the door had cracked. They are replaced, and the joints need a day to dry.';

/** The last two results from before yesterday: one has a note and photos, and its first address was wrong. */
export function sentChecklists(site: Site) {
  const { user, records, visible, date, send } = demoMail(site);
  // Both sides are compared as texts, which follows time as long as dateStarted has the ISO form
  // of date. That is 24 hours before now, not midnight.
  const results = records
    .find(checklist, { isResults: '1' }, { sort: '-dateStarted' })
    .filter(({ dateStarted }) => String(dateStarted) < date);
  const [first, second] = shownChecklists({ records: visible, user }, results.slice(0, 2));

  const areas = areasOf(records, first['id']);
  // Without an area called Restrooms the first one serves, so the result needs at least one area.
  const { id: areaId } = areas.find((area) => area['originalName'] === 'Restrooms') ?? areas[0];
  records.save(areaOfChecklist, areaId, { notes: note, notesLang: 'en', notesEn: note });
  ['crackedTiles', 'cleanTiles'].forEach((picture, position) => {
    // The start in whole seconds, then the position: a start at 2026-03-01T20:00:00Z gives
    // 1772395200-0 and 1772395200-1. Row and file share this name, which ties them together.
    const name = `${Math.floor(Date.parse(String(first['dateStarted'])) / 1000)}-${position}`;
    records.create(areaImage, { checklistAreaId: areaId, name });
    putPicture(site, picture, `Checklists/${areaId}`, name);
  });

  const mail = (item: Row, recipients: Fields[]) => {
    const text = `${user.company['companyname']} Checklist (${item['ticketNumber']}) Attached`;
    const email = { checklistId: item['id'], emailSubject: text, emailMessage: text };
    send(history, email, recipients, [checklistSheet(site, user, item['id'], true)]);
  };
  // Two calls make two history entries, so the returned mail stays beside the one that was sent
  // again.
  mail(first, [{ emailAddress: 'frontdsk@quinnauto.example', statusType: 'Returned' }]);
  mail(first, [
    { emailAddress: 'frontdesk@quinnauto.example', statusType: 'Opened', statusDate: daysFromNow(-0.8) },
    { emailAddress: 'office@brightside.example', sendType: 'Bcc', statusType: 'Delivered' },
  ]);
  mail(second, [{ emailAddress: 'facilities@harbordental.example', statusType: 'Delivered' }]);
}

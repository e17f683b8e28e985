/*
 * Serves the options of the active bid's proposal, both as data for the app and as a page of its
 * own. The app posts to the routes of optionsPages, which keep the order switch and the opened
 * section in the session; the second route then redirects to the proposalOptions task. optionsPage
 * reads the section from the session and shows it open. Both ways of showing start from
 * layoutOfActive, so they work on the same bid and layout.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { savedChoices } from '../../proposals/choices.ts';
import { toHtml } from '../../proposals/html.ts';
import { chapterOf, proposalLayout } from '../../proposals/layout.ts';
import { writeProposal } from '../../proposals/proposal.ts';
import { ServerSession } from '../../session/serverSession.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import { requireBid } from '../../tables/bids/bids.ts';
import { layoutOf, ownSection, proposalColumnOf } from '../../tables/bids/proposalTables.ts';
import { escapeHtml } from '../escapeHtml.ts';
import type { Form } from '../form.ts';
import { activeBid, proposalFolders } from './activeBid.ts';
import { picturesFor } from './highlightPages.ts';
import { inApp, priceOf, tabOf } from './shell.ts';

/** The session's keys for the options: whether the app orders the sections, and which one was opened last. */
const orderKey = 'proposalOrder';
/**
 * Holds an object of id and isOwn, written by the form's route and read by optionsPage.
 */
const sectionKey = 'proposalSection';
/** Where "Done" in the app leads to, when the options were opened from a combined bid's. */
export const returnKey = 'optionsReturn';

export function optionsPages(app: FastifyInstance, site: Site) {
  for (const folder of proposalFolders) {
    app.post(`${folder}/getOptionsFromAngular.php`, (request, reply) => {
      const { order } = (request.body ?? {}) as Form;
      // Stored before options builds the reply, which reports the value as orderSwitch. A request
      // without an order leaves the earlier choice alone.
      if (order) new ServerSession(site, request, reply).change((all) => (all[orderKey] = order));
      return options(site, request, reply);
    });

    // The app's list of sections sends its form here: a section to open, or the page numbers switched.
    app.post(`${folder}/`, (request, reply) => {
      const sent = request.body as Form;
      const { user, trade } = activeBid(site, request, reply);
      const numbers = sent['user_proposals__cb_pagenumbers'];
      // A form that just opens a section doesn't have to send this field; anything but Y or N
      // leaves the layout as it is.
      if (numbers === 'Y' || numbers === 'N') {
        // The table of layouts depends on the trade, so the id in the form counts within the table
        // of the active bid's trade.
        const layouts = layoutOf[trade.moduleName];
        site.recordsFor(user).save(layouts, sent['user_proposals__id'], { cb_pagenumbers: numbers });
      }
      const section = { id: sent['lastActive'], isOwn: sent['customSection'] === 'Y' };
      new ServerSession(site, request, reply).change((all) => (all[sectionKey] = section));
      // With 303 the browser follows with a GET, so that a reload doesn't send the form again. The
      // old query is cut off first: "/x/?a=1" leads to "/x/?task=proposalOptions".
      return reply.redirect(`${request.url.split('?')[0]}?task=proposalOptions`, 303);
    });
  }
}

/**
 * Finds the active bid, reads its record and works out the layout in one call of together.
 */
function layoutOfActive(site: Site, request: FastifyRequest, reply: FastifyReply) {
  const { user, trade, bidId } = activeBid(site, request, reply);
  const records = site.recordsFor(user);
  const bid = requireBid(records, trade.moduleName, bidId);
  const layout = site.own.together(() => proposalLayout(records, trade, bid));
  return { user, trade, bid, records, layout };
}

/** What the app's screen shows. It reads each section with its rights and its place. */
function options(site: Site, request: FastifyRequest, reply: FastifyReply): Fields {
  const { trade, bid, records, layout } = layoutOfActive(site, request, reply);
  const { record, sections, attached } = layout;
  const session = new ServerSession(site, request, reply).data;
  // The column that refers to the proposal has another name in each trade's table, so it is used
  // as a computed key for the sections below.
  const proposal = proposalColumnOf(trade.moduleName);
  return {
    orderSwitch: session[orderKey] ?? 'N',
    reportId: bid['id'],
    fromCB: session[returnKey] ?? '',
    scrollGoto: '',
    record: { user_proposals__id: record['id'], user_proposals__cb_pagenumbers: record['cb_pagenumbers'] },
    sections: sections.map((row) => ({
      ...row,
      [proposal]: record['id'],
      isMoveable: chapterOf(row).isFixed ? '0' : '1',
      isRenameable: chapterOf(row).isFixed ? '0' : '1',
      type: 'section',
    })),
    customSections: attached.map((row) => ({
      ...row,
      custom_id: row['custom_proposal_sections_id'],
      section_heading: records.get(ownSection, row['custom_proposal_sections_id'])?.['section_heading'],
      type: 'custom',
    })),
  };
}

/** All sections with their texts, of which the one that was chosen in the app is open. */
export function optionsPage(site: Site, request: FastifyRequest, reply: FastifyReply) {
  const { user, trade, bid, records } = layoutOfActive(site, request, reply);
  const saved = savedChoices(trade.moduleName, bid);
  // The two fixed values come after the saved ones and so win: the proposal is written even if the
  // user had switched it off for printing, and the work is left out.
  const choices = () => ({ ...saved, proposal: true, work: false });
  const { sections, ownSections } = writeProposal(records, user, { trade, bidId: bid['id'], choices });
  const session = new ServerSession(site, request, reply);
  // This page was not reached from a combined bid's options, so a leftover target must go; options
  // then sends an empty fromCB.
  session.change((all) => delete all[returnKey]);
  // Before a section was chosen the session has no such key. Object(undefined) gives an empty
  // object, so both names are undefined here instead of the line throwing.
  const { id: openId, isOwn } = Object(session.data[sectionKey]) as Fields;
  // Standard and own sections are numbered apart, so an id alone could open two of them. With id 3
  // and isOwn true, the standard section 3 stays closed and the own section 3 opens. The
  // comparison is strict: an id of another type would open nothing.
  const entries = [
    ...sections.map((section) => ({ ...section, isOpen: !isOwn && section.id === openId })),
    ...ownSections.map((section) => ({ ...section, isOpen: isOwn === true && section.id === openId })),
  ];
  const price = priceOf(trade);
  return {
    title: 'Proposal options',
    back: (request.query as Form)['fromPrice'] === 'Y' ? price : tabOf(trade),
    links: [
      { text: 'Names and order', href: inApp('bids/bid/proposalOptions') },
      { text: 'Price', href: price },
    ],
    content: entries
      .map(
        ({ name, blocks, isOpen }) => `<details${isOpen ? ' open' : ''}>
          <summary class="row">${escapeHtml(name)}</summary>
          <div class="sheet">${toHtml(blocks, { pictures: picturesFor(request) })}</div>
        </details>`,
      )
      .join(''),
  };
}

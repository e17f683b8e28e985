import type { FastifyInstance, FastifyRequest } from 'fastify';
import { requestedChoices } from '../../proposals/choices.ts';
import { writeProposal } from '../../proposals/proposal.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import { activeBid, proposalFolders } from './activeBid.ts';
import { previewReply } from './previewReply.ts';

/** The pictures of highlight pages, as the page that shows them has to name them: the phone app has another host. */
export const picturesFor = ({ protocol, host }: FastifyRequest) =>
  `${protocol}://${host}/modules/janitorial/proposalReports/highlight/`;

export function previewPages(app: FastifyInstance, site: Site) {
  for (const folder of proposalFolders) {
    app.post(`${folder}/getPreviewHTMLFromAngular.php`, (request, reply) => {
      const { user, trade, bidId } = activeBid(site, request, reply);
      const body = (request.body ?? {}) as Fields;
      const proposal = site.own.together(() =>
        writeProposal(site.recordsFor(user), user, {
          trade,
          bidId,
          choices: ({ bid }) => requestedChoices(trade.moduleName, bid, body),
        }),
      );
      return previewReply(proposal, { pictures: picturesFor(request) });
    });
  }
}

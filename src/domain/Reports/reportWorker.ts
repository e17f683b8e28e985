/*
 * Answers an order with progress messages while the PDF is made, then with its blob or the error
 * as text.
 */
import { makeReport, type ReportOrder } from './makeReport';
import type { ReportReply } from './reportWriter';

const reply = (message: ReportReply) => postMessage(message);

addEventListener('message', ({ data }: MessageEvent<ReportOrder>) => {
  makeReport(data, (progress) => reply({ progress })).then(
    (blob) => reply({ blob }),
    (error: unknown) => reply({ error: String(error) }),
  );
});

/** In pixels. A page has the form of a sheet of letter paper. */
export const pageWidth = 840;
const margins = '40px 40px 56px';

const paper = `
  .page {
    contain: size layout style;
    box-sizing: border-box;
    position: relative;
    width: ${pageWidth}px;
    height: 1087px;
    background: #fff;
    color: #14212b;
    font: 16px/1.5 Helvetica, Arial, sans-serif;
    overflow-wrap: anywhere;
  }
  .page img { max-width: 100%; }
  .single_linebreak, .top_linebreak { line-height: 24px; }
  .double_linebreak { line-height: 48px; }
  .triple_linebreak { line-height: 72px; }
`;

/** For the page that is measured. Its margins are borders, so that its inner height is what the content may take. */
export const measuredStyles = `
  ${paper}
  :host { all: initial; display: block; }
  .page { border: solid; border-width: ${margins}; }
`;

/** For the shadow root of the pages, which inherits nothing from the app. Pages out of view aren't laid out. */
export const shownStyles = `
  ${paper}
  :host { all: initial; display: block; contain: layout paint style; }
  .page { content-visibility: auto; padding: ${margins}; margin-bottom: 16px; }
  .page.whole { contain: layout style; content-visibility: visible; height: auto; min-height: 1087px; }
  .footer {
    position: absolute;
    inset: auto 40px 20px;
    display: flex;
    justify-content: space-between;
    font-size: 13px;
    color: #4a5a66;
  }
  .bidHeader { padding: 20px 8px 12px; color: #fff; font: bold 26px/1.3 Helvetica, Arial, sans-serif; }
`;

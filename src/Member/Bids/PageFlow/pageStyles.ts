/** In pixels. A page has the form of a sheet of letter paper. */
export const pageWidth = 840;

/**
 * For the shadow root of the pages, which inherits nothing from the app, and for the frame in which they are measured. The margins are borders, so that the height
 * left for the content is the box's own, and the footer stands in one of them.
 */
export const pageStyles = `
  body { margin: 0; }
  :host { all: initial; display: block; contain: layout paint style; }
  .page {
    contain: size layout style;
    box-sizing: border-box;
    position: relative;
    width: ${pageWidth}px;
    height: 1087px;
    margin-bottom: 16px;
    border: solid #fff;
    border-width: 40px 40px 56px;
    background: #fff;
    color: #14212b;
    font: 16px/1.5 Helvetica, Arial, sans-serif;
    overflow-wrap: anywhere;
  }
  .page.whole { contain: layout style; height: auto; min-height: 1087px; }
  .page img { max-width: 100%; }
  .footer {
    position: absolute;
    inset: auto 0 -36px;
    display: flex;
    justify-content: space-between;
    font-size: 13px;
    color: #4a5a66;
  }
  .bidHeader { padding: 20px 8px 12px; color: #fff; font: bold 26px/1.3 Helvetica, Arial, sans-serif; }
  .single_linebreak { line-height: 24px; }
  .double_linebreak { line-height: 48px; }
  .triple_linebreak { line-height: 72px; }
  .top_linebreak { line-height: 24px; }
`;

import { withTypedLines } from '@/common/Markup/typedMarkup';

/** A sent e-mail's body with its pictures, which are data URLs. */
export interface EmailBody {
  message?: string | null;
  logoSrc?: string | false | null;
  photoSrc?: string | false | null;
  /** Written in the rich editor, so its markup makes the lines. */
  isCKEditor?: boolean | null;
}

const lineBreak = /\r\n|\r|\n/g;

/** Not yet safe to show: that is `svMarkup`'s job. */
export function bodyMarkup({ message, isCKEditor }: EmailBody): string {
  const text = message ?? '';
  return isCKEditor
    ? text.replace(lineBreak, '').replace(/>\s+<li>/g, '><li>')
    : withTypedLines(text).replace(lineBreak, '<br>');
}

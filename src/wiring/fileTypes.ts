/** Kinds of e-mail attachments by their extension. */
export const fileTypesConst = {
  pdf: ['pdf'],
  excel: ['xls', 'xlt', 'xlm', 'xlsx', 'xlsm', 'xltx', 'xltm', 'xlsb', 'xla', 'xlam', 'xll', 'xlw'],
  image: [
    'tif',
    'tiff',
    'gif',
    'jpeg',
    'jpg',
    'jif',
    'jfif',
    'jp2',
    'jpx',
    'j2k',
    'j2c',
    'fpx',
    'pcd',
    'png',
  ],
  powerpoint: ['ppt', 'pot', 'pps', 'pptx', 'pptm', 'potx', 'potm', 'ppam', 'ppsx', 'ppsm', 'sldx', 'sldm'],
  word: ['doc', 'dot', 'docx', 'docm', 'dotx', 'dotm', 'docb'],
} as const;

export type FileKind = keyof typeof fileTypesConst;

/** Extensions that the phone opens itself. */
export const mobileOpenFileTypesConst: readonly string[] = [...fileTypesConst.image, 'pdf'];

/**
 * Takes what follows the last dot, in lower case, so "photo.final.jpeg" gives "jpeg". A name
 * without a dot, such as "pdf", doesn't match and takes the fallback.
 */
export const extensionOf = (fileName: string): string =>
  /[^.]*\.([^.]*)$/.exec(fileName)?.[1].toLowerCase() ?? '';

/**
 * Gives undefined for an extension that stands in no list, such as "txt". No extension stands
 * under two kinds, so the order of the kinds doesn't matter.
 */
export function fileKind(fileName: string): FileKind | undefined {
  const kinds = Object.keys(fileTypesConst) as FileKind[];
  return kinds.find((kind) => (fileTypesConst[kind] as readonly string[]).includes(extensionOf(fileName)));
}

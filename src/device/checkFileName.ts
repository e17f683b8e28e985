/**
 * Names of files and folders come from records, so from the server and from other people. One that could lead
 * out of its folder is refused.
 */
export function checkFileName(name: string): string {
  const leadsElsewhere = /[/\\\u0000-\u001f]/.test(name) || /^[. ]*$/.test(name);
  if (leadsElsewhere) throw new Error(`Not the name of a file: ${JSON.stringify(name)}`);
  return name;
}

/** Font files are bundled in base64; see "loader" in angular.json. */
declare module '*.ttf' {
  const file: string;
  export default file;
}

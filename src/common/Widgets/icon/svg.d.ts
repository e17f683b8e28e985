/** Drawings are bundled as text; see "loader" in angular.json. */
declare module '*.svg' {
  const drawing: string;
  export default drawing;
}

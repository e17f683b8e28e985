/** The package's main file is no ES module, which the build warns about. This one has no types of its own. */
declare module 'leaflet/dist/leaflet-src.esm.js' {
  export * from 'leaflet';
}

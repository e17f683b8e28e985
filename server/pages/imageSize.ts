/** The pixel size that a JPEG or PNG file states. */
export function imageSize(image: Buffer): { width: number; height: number } {
  if (image.toString('latin1', 1, 4) === 'PNG') {
    return { width: image.readUInt32BE(16), height: image.readUInt32BE(20) };
  }
  // A JPEG is a row of segments; the frame segment (C0 to CF, but for three others) holds the size.
  for (let at = 2; at + 9 < image.length; at += 2 + image.readUInt16BE(at + 2)) {
    const marker = image[at + 1];
    if (marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker)) {
      return { width: image.readUInt16BE(at + 7), height: image.readUInt16BE(at + 5) };
    }
  }
  return { width: 0, height: 0 };
}

/** Halves go up on the decimal value itself: 2.25 gives 2.3, although 2.25 × 10 may fall short of 22.5. */
const toTenth = (value: number) => Math.round(Number(`${value}e1`)) / 10;

/** How far from the fence, in the units of the account: "80 yards", "0.3 miles", "482 meters", "0.5 km". */
export function offsiteDistance(metres: number, unitType: string): string {
  if (unitType === 'english') {
    const yards = Math.round(metres * 1.09361);
    return yards > 527 ? `${toTenth(yards * 0.000568182)} miles` : `${yards} yards`;
  }
  const whole = Math.round(metres);
  return whole > 482 ? `${toTenth(metres * 0.001)} km` : `${whole} meters`;
}

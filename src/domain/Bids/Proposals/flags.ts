/** How the server's proposal records say yes and no. */
export const toYesNo = (flag: unknown) => (flag ? 'Y' : 'N');
export const toOneZero = (flag: unknown) => (flag ? '1' : '0');

export const isYes = (value: unknown) => value === 'Y';
export const isOne = (value: unknown) => value === '1' || value === 1;

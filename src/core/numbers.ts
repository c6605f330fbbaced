/** The value, or the bound that it lies beyond. */
export const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);

/** Without the digits that sums and quotients of fractions drag along. */
export const toDecimals = (value: number, decimals: number) => Number(value.toFixed(decimals));

/** 7 as "07". */
export const twoDigits = (value: number | string) => String(value).padStart(2, '0');

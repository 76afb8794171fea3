/** Rows of numbers: "1 2 3, 4 5 6". */
export const table = (text: string): number[][] =>
  text.split(',').map((row) => row.trim().split(' ').map(Number))

/** What came from outside, for the terminal: nothing in it can steer that. */
export const printable = (text: string): string => text.replace(/[^\P{C}\n]/gu, '')

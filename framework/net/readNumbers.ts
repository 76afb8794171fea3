/** Some servers write numbers as texts. What is neither stands for none. */
export function readNumbers(record: Record<string, any>, ...names: string[]): void {
  for (const name of names)
    if (Object.hasOwn(record, name) && typeof record[name] !== 'number')
      record[name] = typeof record[name] === 'string' ? Number(record[name]) : Number.NaN
}

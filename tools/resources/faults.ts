/** What is wrong in the sources, each with its place. A build goes on after a fault, so that one look shows all. */
export class Faults {
  readonly list: string[] = []

  add(file: string, line: number | undefined, what: string): void {
    const fault = `${file}${line ? `:${line}` : ''}: ${what}`
    if (!this.list.includes(fault)) this.list.push(fault)
  }
}

export function reportFaults(faults: string[]): void {
  for (const fault of faults) console.error(fault)
  if (faults.length)
    console.error(`${faults.length} ${faults.length === 1 ? 'fault' : 'faults'} in the resources.`)
}

/** The known names most like a mistyped one. */
export function nearest(name: string, known: Iterable<string>, count = 3): string[] {
  const scored = [...known].map((each) => ({ each, steps: distance(name.toLowerCase(), each.toLowerCase()) }))
  return scored
    .filter(({ each, steps }) => steps <= Math.max(2, Math.max(name.length, each.length) * 0.4))
    .sort((a, b) => a.steps - b.steps)
    .slice(0, count)
    .map(({ each }) => each)
}

export function perhaps(name: string, known: Iterable<string>): string {
  const likely = nearest(name, known)
  return likely.length ? `; perhaps ${likely.join(', ')}` : ''
}

/** Letters to change, add or take away to get from one text to the other. */
function distance(a: string, b: string): number {
  let row = Array.from({ length: b.length + 1 }, (_, i) => i)
  for (let i = 1; i <= a.length; i++) {
    const next = [i]
    for (let j = 1; j <= b.length; j++)
      next[j] = Math.min(row[j]! + 1, next[j - 1]! + 1, row[j - 1]! + (a[i - 1] === b[j - 1] ? 0 : 1))
    row = next
  }
  return row[b.length]!
}

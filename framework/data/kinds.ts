type Kind = 'list' | 'record' | 'number' | 'text' | 'flag'

/** Nothing for what is missing. */
function kindOf(value: unknown): Kind | undefined {
  if (value === null || value === undefined) return undefined
  if (Array.isArray(value)) return 'list'
  if (typeof value === 'object') return 'record'
  return typeof value === 'number' ? 'number' : typeof value === 'string' ? 'text' : 'flag'
}

/** What does not fit is told once: a server that sends it will go on doing so. */
const told = new Set<string>()

/**
 * The value as what holds it now has to have it, since everything that reads a field counts on its kind: numbers and their
 * texts turn into each other. Nothing for what does not fit.
 */
export function inKindOf(held: unknown, value: unknown, name: string): unknown {
  const [kind, given] = [kindOf(held), kindOf(value)]
  if (!kind || !given || kind === given) return value
  if (given === 'number' && kind === 'text') return String(value)
  if (given === 'number' && kind === 'flag') return value
  if (kind === 'number' && (given === 'flag' || (given === 'text' && isNumeric(value as string))))
    return Number(value)
  const text = `a ${kind} "${name}" cannot become a ${given}`
  if (!told.has(text)) console.error(text)
  told.add(text)
  return undefined
}

export const isNumeric = (text: string): boolean => text.trim() !== '' && !Number.isNaN(Number(text))

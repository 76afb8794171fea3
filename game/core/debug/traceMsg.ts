interface Block {
  number: number
  content: Record<string, unknown>
}

/** Prints a type declaration for a record that the server has sent. */
export function DebugTraceMsg(message: object): void {
  console.debug(declarationOf(message))
}

export function declarationOf(message: object): string {
  let next = 1
  const write = ({ number, content }: Block): string => {
    const inner: Block[] = []
    const lines = Object.entries(content).map(([name, value]) => {
      const type = typeOf(value, () => next++, inner)
      return type && `        ${name}?: ${type}\n`
    })
    return `declare interface object${number} {\n${lines.join('')}}\n\n${inner.map(write).join('')}`
  }
  return write({ number: 0, content: message as Block['content'] })
}

/** Objects inside are described by blocks of their own. Empty lists say nothing about their type. */
function typeOf(value: unknown, takeNumber: () => number, inner: Block[]): string {
  if (typeof value !== 'object') return `${typeof value};//${value}`
  const number = takeNumber()
  const first = Array.isArray(value) ? value[0] : value
  if (Array.isArray(value) && !first) return ''
  if (Array.isArray(value) && typeof first !== 'object') return `Array<${typeof first}>;//${value.join(',')}`
  if (first) inner.push({ number, content: first })
  return Array.isArray(value) ? `Array<object${number}>;` : `object${number};`
}

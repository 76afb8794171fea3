export interface VersionOptions {
  /** Parts may end in letters and compare as texts. */
  lexicographical?: boolean
  /** 1.2 equals 1.2.0. */
  zeroExtend?: boolean
}

/** 1, 0 or -1 for dotted versions; null when one of them is none. */
export function compareVersions(a: string, b: string, options: VersionOptions = {}): 1 | 0 | -1 | null {
  const { lexicographical, zeroExtend } = options
  const valid = lexicographical ? /^\d+[A-Za-z]*$/ : /^\d+$/
  const left: (string | number)[] = String(a).split('.')
  const right: (string | number)[] = String(b).split('.')
  if (![...left, ...right].every((part) => valid.test(part as string))) return null
  if (zeroExtend) {
    while (left.length < right.length) left.push('0')
    while (right.length < left.length) right.push('0')
  }
  const read = (part: string | number) => (lexicographical ? part : Number(part))
  for (let i = 0; i < left.length; i++) {
    if (i === right.length) return 1
    const x = read(left[i])
    const y = read(right[i])
    if (x !== y) return x > y ? 1 : -1
  }
  return left.length < right.length ? -1 : 0
}

/** The number as a whole one and the power of ten that takes it back: 1.25 is 125 and 2. */
function split(value: number): [whole: number, decimals: number] {
  const [digits, exponent = 0] = String(value).split('e')
  const decimals = Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(exponent))
  return [Number(`${digits}e${Number(exponent) + decimals}`), decimals]
}

/** The product as players would reckon it: 1.1 × 120 is 132, not 132.00000000000003. */
export function safeMultiply(a: number, b: number): number {
  const [wholeA, decimalsA] = split(a)
  const [wholeB, decimalsB] = split(b)
  return (wholeA * wholeB) / 10 ** (decimalsA + decimalsB)
}

export function safeSubtract(a: number, b: number): number {
  const scale = 10 ** Math.max(split(a)[1], split(b)[1])
  return (safeMultiply(a, scale) - safeMultiply(b, scale)) / scale
}

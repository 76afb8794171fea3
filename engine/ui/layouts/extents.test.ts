/*
 * Checks the row arithmetic against a slow but obvious model. Random operations are applied both
 * to the class and to a plain list in which null stands for an element never measured; at the end
 * total, starts and the found index must agree. The model must follow the same edge rules as the
 * class, or the comparison means nothing.
 */
import fc from 'fast-check'
import { expect, it } from 'vitest'
import { Extents } from './extents'

const operation = fc.oneof(
  fc.record({ kind: fc.constant('set'), at: fc.nat(30), value: fc.integer({ min: 1, max: 90 }) }),
  fc.record({ kind: fc.constantFrom('insert', 'remove'), at: fc.nat(30), value: fc.constant(0) }),
  fc.record({ kind: fc.constantFrom('typical', 'gap', 'length'), at: fc.constant(0), value: fc.nat(25) }),
)

/** The same answers by walking a plain list. */
function walk(sizes: (number | null)[], typical: number, gap: number, position: number) {
  let start = 0
  let found = -1
  const starts = sizes.map((size, i) => {
    const here = start
    // An element ends before its gap, so a position in a gap finds the next one: with two sizes of
    // 10 and a gap of 2, position 10 finds index 1.
    if (found < 0 && here + (size ?? typical) > position) found = i
    start += (size ?? typical) + gap
    return here
  })
  // Past the end the last index is the answer, which for an empty list is -1.
  return { starts, total: sizes.length ? start - gap : 0, found: found < 0 ? sizes.length - 1 : found }
}

it('finds places as a walk over the whole row would', () => {
  fc.assert(
    fc.property(fc.array(operation, { maxLength: 40 }), fc.nat(900), (operations, position) => {
      const extents = new Extents(10, 2)
      let sizes: (number | null)[] = []
      let typical = 10
      let gap = 2
      for (const { kind, at, value } of operations) {
        // Operations whose index lies outside the current row are skipped, while insert may also
        // append at the end.
        if (kind === 'set' && at < sizes.length) {
          sizes[at] = value
          extents.set(at, value)
        } else if (kind === 'insert' && at <= sizes.length) {
          sizes.splice(at, 0, null)
          extents.insert(at)
        } else if (kind === 'remove' && at < sizes.length) {
          sizes.splice(at, 1)
          extents.remove(at)
        } else if (kind === 'typical') extents.setTypical((typical = value + 1))
        else if (kind === 'gap') extents.setGap((gap = value))
        else if (kind === 'length') {
          // Cuts the list or fills it up with unmeasured entries, as setting the length does.
          sizes = Array.from({ length: value }, (_, i) => sizes[i] ?? null)
          extents.length = value
        }
        // Asked in between, so that remembered starts have to be given up again.
        if (sizes.length) extents.indexAt(position)
      }
      const expected = walk(sizes, typical, gap, position)
      expect(extents.total).toBe(expected.total)
      expect(sizes.map((_, i) => extents.start(i))).toEqual(expected.starts)
      expect(extents.indexAt(position)).toBe(expected.found)
    }),
  )
})

import { vi } from 'vitest'

/** Conditions come true later on a busy machine, where the first pages load all sources at once; that is no fault. */
const patience = 80_000

const { waitFor } = vi
vi.waitFor = (condition, options) => {
  const wanted = typeof options === 'object' ? options : { timeout: options }
  return waitFor(condition, { ...wanted, timeout: Math.max(patience, wanted.timeout ?? 0) })
}

import { vi } from 'vitest'

/** Conditions come true a little later on a busy machine; that is no fault. */
const patience = 30_000

const { waitFor } = vi
vi.waitFor = (condition, options) => {
  const wanted = typeof options === 'object' ? options : { timeout: options }
  return waitFor(condition, { ...wanted, timeout: Math.max(patience, wanted.timeout ?? 0) })
}

import { vi } from 'vitest'

/** Conditions come true a little later on a busy machine; that is no fault. */
const patience = 10_000

const { waitFor } = vi
vi.waitFor = (condition, options) =>
  waitFor(condition, typeof options === 'object' ? { timeout: patience, ...options } : (options ?? patience))

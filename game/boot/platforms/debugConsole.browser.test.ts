/*
 * Drives Debug in a real page with a stub VConsole class that counts how many panels were made and
 * how many are open. The first test sets a digest that cannot match and expects no panel, and the
 * second sets the true one and opens, closes and reopens. Both share the counts and the deployment
 * record, and the second relies on the address that the first has set.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { deployment } from '../config/deployment'
import { Debug } from './debugConsole'

const consoles = { made: 0, open: 0 }
const settle = () => new Promise((resolve) => setTimeout(resolve, 300))
const url = `${location.origin}/hosts/sdk.js`

class VConsole {
  constructor() {
    consoles.made++
    consoles.open++
  }
  destroy() {
    consoles.open--
  }
}

beforeAll(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  Object.assign(globalThis, { VConsole })
})
afterAll(() => Debug.disable())

test('a script that is not the expected one opens no console', async () => {
  Object.assign(deployment.consoles.vconsole, { url, digest: `sha256-${btoa('x'.repeat(32))}` })
  Debug.enable()
  await vi.waitFor(() => expect(console.warn).toHaveBeenCalled(), 5000)
  expect(consoles.made).toBe(0)
})

test('one console opens, however often it is asked for, and closes', async () => {
  const script = await (await fetch(url)).arrayBuffer()
  const hash = new Uint8Array(await crypto.subtle.digest('SHA-256', script))
  deployment.consoles.vconsole.digest = `sha256-${btoa(String.fromCharCode(...hash))}`
  Debug.enable({ h5: 'vconsole' })
  Debug.enable({ h5: 'vconsole' })
  await vi.waitFor(() => expect(consoles).toEqual({ made: 1, open: 1 }), 5000)
  Debug.disable()
  expect(consoles.open).toBe(0)
  // The script promise is still held, so reopening makes a second panel at once.
  Debug.enable()
  await settle()
  expect(consoles).toEqual({ made: 2, open: 1 })
})

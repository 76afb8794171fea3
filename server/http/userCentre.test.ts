/*
 * Sends logins over HTTP to a server started anew for each test, and checks how it orders and
 * limits those that arrive together.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../testing'
import { get } from '../testing/bareClient'

let game: TestServer
beforeEach(async () => {
  game = await startTestServer()
})
afterEach(() => game.close())

const prove = (email: string, password: string) =>
  get(`${game.url}/user-center/login.php`, { email, password })

test('of several who come with a new name at once, those with the first password are let in', async () => {
  const passwords = ['first1', 'second', 'first1', 'second']
  const replies = await Promise.all(passwords.map((password) => prove('lin', password)))
  expect(replies.map(({ s }) => s)).toEqual([0, 1001, 0, 1001])
})

test('most of a flood of logins is refused, and who comes after it is heard', async () => {
  // All 300 come from one address, whose line holds at most 50; a login that finds it full gets
  // status 1.
  const flood = Array.from({ length: 300 }, () => prove('lin', 'secret1'))
  const refused = (await Promise.all(flood)).filter(({ s }) => s === 1)
  expect(refused.length).toBeGreaterThan(100)
  // The flood has been answered by now, so its line is empty again.
  expect(await prove('lin', 'secret1')).toMatchObject({ s: 0 })
})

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

test('a flood of logins keeps nobody waiting, and most of it is refused', async () => {
  const flood = Array.from({ length: 300 }, () => prove('lin', 'secret1'))
  await Promise.race(flood)
  const asked = performance.now()
  await get(`${game.url}/vrk-dask/center/loginList`)
  const waited = performance.now() - asked
  const refused = (await Promise.all(flood)).filter(({ s }) => s === 1)
  expect(refused.length).toBeGreaterThan(100)
  expect(waited).toBeLessThan(500)
  expect(await prove('lin', 'secret1')).toMatchObject({ s: 0 })
})

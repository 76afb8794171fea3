import { randomInt } from 'node:crypto'
import { Refusal, Status } from '../refusal'
import type { Services } from './service'
import { Turns } from './turns'

/** What the register dialog says under its password field. */
const goodPassword = /^[0-9A-Za-z]{6,32}$/

/** Proving a password, and keeping a new one. */
const turns = new Turns()

/** The publisher's user centre: names, passwords, and the tokens that prove them. */
export const userCentre: Services = {
  'login.php': async ({ host, params, from }) => {
    const [name, password] = [params.text('email').trim(), params.text('password')]
    if (!name || !password) throw new Refusal(Status.wrongPassword, '用户名或密码错误')
    return { data: { token: await turns.take(from, () => host.world.accounts.login(name, password)) } }
  },

  'reg.php': async ({ host, params, from }) => {
    const [name, password] = [params.text('email').trim(), params.text('password')]
    if (!goodPassword.test(password)) throw new Refusal(Status.failed, '密码为至少6位数字或者英文字母')
    await turns.take(from, () => host.world.accounts.register(name, password))
    return { data: { user: { email: name } } }
  },

  /** An account made up here, for players who would rather not choose. */
  'quickReg.php': async ({ host, from }) => {
    const [name, password] = [`xia${randomInt(1e9, 1e10)}`, String(randomInt(1e9, 1e10))]
    await turns.take(from, () => host.world.accounts.register(name, password))
    return { data: { e: name, p: password } }
  },
}

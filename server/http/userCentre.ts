import { randomInt } from 'node:crypto'
import { Refusal, Status } from '../refusal'
import type { Services } from './service'

/** What the register dialog says under its password field. */
const goodPassword = /^[0-9A-Za-z]{6,32}$/

/** The publisher's user centre: names, passwords, and the tokens that prove them. */
export const userCentre: Services = {
  'login.php': ({ host, params }) => {
    const [name, password] = [params.text('email').trim(), params.text('password')]
    if (!name || !password) throw new Refusal(Status.wrongPassword, '用户名或密码错误')
    return { data: { token: host.world.accounts.login(name, password) } }
  },

  'reg.php': ({ host, params }) => {
    const [name, password] = [params.text('email').trim(), params.text('password')]
    if (!goodPassword.test(password)) throw new Refusal(Status.failed, '密码为至少6位数字或者英文字母')
    host.world.accounts.register(name, password)
    return { data: { user: { email: name } } }
  },

  /** An account made up here, for players who would rather not choose. */
  'quickReg.php': ({ host }) => {
    const [name, password] = [`xia${randomInt(1e9, 1e10)}`, String(randomInt(1e9, 1e10))]
    host.world.accounts.register(name, password)
    return { data: { e: name, p: password } }
  },
}

import { Refusal, Status } from '../refusal'
import type { Routes } from './route'

/** Guilds cannot be founded yet, so nobody is in one and none can be found. */
export const guildRoutes: Routes = {
  'lg.e': () => ({ guildId: 0, lv: 0, name: '' }),
  'lg.j': ({ params }) => {
    params.int('gId')
    throw new Refusal(Status.failed, '帮会不存在')
  },
  'lg.fd': () => ({ fnum: 0, i: {} }),
  'lge.a': () => ({ l: [], gInfo: [], uInfo: [] }),
}

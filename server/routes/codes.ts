import { systemPreview } from '../../game/shared/growth/rows/systemPreview'
import { codes } from '../features/codes'
import { checkClaim, Refusal, Status } from '../refusal'
import { give } from '../world/holdings'
import type { Routes } from './route'

/** Gifts that players ask for by what they know or have reached. */
export const codeRoutes = {
  'code.a': ({ player, params }) => {
    const code = params.text('code', { max: 32 }).trim().toUpperCase()
    const awards = codes.get(code)
    if (!awards) throw new Refusal(Status.failed, '兑换码不存在')
    if (player.codes.includes(code)) throw new Refusal(Status.failed, '该兑换码已使用过')
    player.codes.push(code)
    return { awds: give(player, awards) }
  },

  /** For having come as far as a function that was foretold. */
  'awd.c': ({ player, params }) => {
    const row = systemPreview[params.int('id')]
    const { mainTask, moAwds } = player.i
    if (!row || mainTask.id < Number(row.value)) throw new Refusal(Status.failed, '功能尚未开启')
    checkClaim(moAwds.includes(row.id))
    moAwds.push(row.id)
    return { awds: give(player, row.awards) }
  },
} satisfies Routes

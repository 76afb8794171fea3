import { Refusal, Status } from '../refusal'
import type { Routes } from './route'

export const bagRoutes: Routes = {
  /** The whole list anew, for a client whose own got out of step. */
  'cm.d': ({ player, params }) => {
    if (params.text('field') !== 'props')
      throw new Refusal(Status.badParams, '参数错误：{name}', { name: 'field' })
    return { i: player.props }
  },
}

import { claimStep, fundsOf } from '../../features/funds'
import type { Routes } from '../route'

/** What pays out step by step, as its owner grows. */
export const fundRoutes = {
  'fd.a': ({ player, view }) => view.follow('Fund.getList', () => fundsOf(player)),
  'fd.b': ({ player, params }) => ({
    awards: claimStep(player, params.text('fund'), params.int('id')),
  }),
} satisfies Routes

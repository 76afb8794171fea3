/*
 * Claims task rewards and opens point boxes for two rounds, the newcomers' and the repeated one,
 * which share the same two functions and differ only in the round id passed.
 */
import { claimDayTask, openDayBox } from '../features/sevenDays'
import { opens } from '../world/modules'
import type { Routes } from './route'

opens('sevenDayTaskOnoff')

export const sevenDayRoutes = {
  'ac.j': (call) => ({ awds: claimDayTask(call, 'sevenDayTask', call.params.int('tId')) }),
  'ac.v': (call) => ({ awds: openDayBox(call, 'sevenDayTask', call.params.int('cId')) }),
  'ac.sda': (call) => ({ awds: claimDayTask(call, 'sevenDayTaskAgain', call.params.int('tId')) }),
  'ac.sdb': (call) => ({ awds: openDayBox(call, 'sevenDayTaskAgain', call.params.int('cId')) }),
} satisfies Routes

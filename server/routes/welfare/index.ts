import type { Routes } from '../route'
import { benefitRoutes } from './benefits'
import { freeBuyRoutes } from './freeBuy'
import { guildWelfareRoutes } from './guild'
import { levelGiftRoutes } from './levels'
import { signRoutes } from './signs'

/** What the game gives its players. */
export const welfareRoutes = {
  ...signRoutes,
  ...freeBuyRoutes,
  ...guildWelfareRoutes,
  ...levelGiftRoutes,
  ...benefitRoutes,
} satisfies Routes

import type { Routes } from '../route'
import { freeBuyRoutes } from './freeBuy'
import { signRoutes } from './signs'

/** What the game gives its players. */
export const welfareRoutes: Routes = { ...signRoutes, ...freeBuyRoutes }

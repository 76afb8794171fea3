/*
 * Merges `wild` and `built` places; `built` wins on equal keys.
 */
import { built } from './built'
import type { Place } from './view'
import { wild } from './wild'

export const PLACES: Record<string, Place> = { ...wild, ...built }

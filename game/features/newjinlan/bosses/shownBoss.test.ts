/*
 * Checks which parts of a boss's row show in which situation. Each case changes a few fields of
 * one usual situation and compares the names of the parts that are true.
 */
import { expect, test } from 'vitest'
import { ELDER, MEMBER } from '../../../shared/guild/roles'
import { type BossSituation, shownBoss } from './shownBoss'

/**
 * An elder with exactly enough funds: 300 against a cost of 300 still lets him open the boss,
 * while 299 does not.
 */
const usual: BossSituation = {
  isGuildLv: true,
  isHour: true,
  isOpen: false,
  isDead: false,
  isCur: true,
  role: ELDER,
  wealth: 300,
  cost: 300,
  left: 3,
}

test.each<[Partial<BossSituation>, shown: string]>([
  [{}, 'open price rank isOpenDue'],
  [{ wealth: 299 }, 'open price rank'],
  [{ role: MEMBER }, 'open price rank'],
  [{ isCur: false }, 'open price rank'],
  [{ isOpen: true }, 'fight rank isFightDue'],
  [{ isOpen: true, left: 0 }, 'fight rank'],
  [{ isOpen: true, isDead: true }, 'dead rank'],
  [{ isHour: false, isOpen: true }, 'open price rank'],
  [{ isHour: false, isOpen: true, isDead: true }, 'open price dead rank'],
  [{ isGuildLv: false }, 'open price lock'],
  [{ isGuildLv: false, isHour: false }, 'open lock'],
])('with %o his row shows %s', (situation, shown) => {
  // The names come in the order of the object's keys, so the expected words must stand in that
  // order too.
  const parts = Object.entries(shownBoss({ ...usual, ...situation }))
  expect(parts.flatMap(([part, is]) => (is ? part : [])).join(' ')).toBe(shown)
})

import { cache } from '../../../framework/data/cache'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { getBlock } from '../../core/net/getBlock'
import { sendIfConnected } from '../../core/net/requests'
import { inSession, onSessionEnd } from '../../core/session/onSessionEnd'
import { Alarm } from '../../core/time/alarm'
import { isOver } from '../../core/time/gameDay'
import { ArmSkinModel } from '../arm/armSkinModel'
import { tableRows } from '../tableRows'
import { FashionModel } from './fashionModel'

// Weapon skins that come and go

const SKINS = 'ArmSkin.getList'
const skinIds = () => (getBlock(SKINS)?.l ?? []).map(({ id }) => id)
let before: number[] = []

cache.onBeforeChange(SKINS, () => {
  before = skinIds()
})
// After a broken connection the same skin is taken away and given back in one change.
cache.onChange(SKINS, () => {
  const now = skinIds()
  const tell = (id: number, isAdded: boolean) =>
    tableRows.row('shenbing_skin', id)?.limitScene && put('on_change_armSkin', id, isAdded)
  for (const id of before) if (!now.includes(id)) tell(id, false)
  for (const id of now) {
    if (before.includes(id)) continue
    if (!ArmSkinModel.newList.includes(id)) ArmSkinModel.newList.push(id)
    tell(id, true)
  }
})

// Costumes that wear out, and those that are lent

const COSTUMES = 'Fashion.getList'
const ends = () => (getBlock(COSTUMES)?.l ?? []).flatMap(({ expire }) => expire || [])
const beforeViews = 2
const patienceMs = 1000

on(
  'my_fashion_change',
  (id: number, durability: number) => {
    const record = FashionModel.get(id)?.p
    if (record) record.durability = durability
  },
  null,
  beforeViews,
)

const nextEnd = new Alarm(() => {
  awaitEnd()
  void tellEnd(true)
})

function awaitEnd(): void {
  nextEnd.stop()
  for (const end of ends()) if (!isOver(end)) nextEnd.set(end)
}

/** The server takes back what is over. Its clock may be a moment behind. */
async function tellEnd(mayRepeat: boolean): Promise<void> {
  await sendIfConnected('fs.d')
  if (mayRepeat && ends().some(isOver))
    setTimeout(
      inSession(() => tellEnd(false)),
      null,
      patienceMs,
    )
}

cache.onCache(COSTUMES, awaitEnd)
cache.onChange(COSTUMES, awaitEnd)
on('socket_connected', () => ends().some(isOver) && tellEnd(false))
onSessionEnd(() => nextEnd.stop())

import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { PropertySet } from '../../core/attributes/propertySet'
import { setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { FightHeadType } from '../../shared/fight'
import { renewRows } from '../../ui/widgets/listData'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

/** The health of the chosen fighter at the top of the scene, and that of the boss while somebody else is chosen. */

const whole = 1000
/** So much health fits one line of the bar. */
const line = 1_000_000
/** The bar was set by a blow from a series before this one. */
const formerMs = 2000

/** Bosses and players alone have such a bar. */
export const hasTopBar = ({ userType }: FightHeadBase): boolean =>
  userType === FightHeadType.Boss || userType === FightHeadType.Player

const keyOf = ({ id, cId }: FightHeadBase) => `${id}_${cId}`

export function updateTopHp(panel: FightPanel, head: FightHeadBase, { pushTime }: PlayedLog): void {
  if (panel._delegate.showTopHpBar() && head.id === panel._myTarget && hasTopBar(head))
    panel.setHp(head.maxHp, head.hp, pushTime, head)
}

/** Blows may land in another order than they were dealt in: older ones change nothing. */
export function setHp(
  panel: FightPanel,
  max: number,
  hp: number,
  pushTime: number,
  head: FightHeadBase,
): void {
  const { pro_hp: bar, _setTime: last } = panel
  if (!bar || !panel._isReady || (pushTime < last && last - pushTime <= formerMs)) return
  panel._setTime = pushTime
  const isOther = bar.fightKey !== keyOf(head)
  if (isOther) {
    bar.fightKey = keyOf(head)
    bar.reset()
    if (bar.cmp_head) setHeadView(bar.cmp_head, head.getUserInfo ?? {})
  }
  panel.updateBossHp()
  const { uName: name } = head
  setForeignText(bar.lbl_name, `${name}(${head.getUserInfo?.lv ?? ''}${tr('main@level')})`)
  bar.bloodline = Math.ceil(max / line)
  bar.maximum = whole
  bar.value = (whole * hp) / max
  bar.onAniComplete = (value) => settle(panel, head, value)
  showBuffs(panel, head)
  if (panel.g_name) panel.g_name.visible = true
  if (panel.lbl_name) setForeignText(panel.lbl_name, name)
  bar.showHideLockInfo(head.getUserInfo?.bountyTs)
  if (panel.isViolent(head)) panel.setViolent()
  else if (panel._violentMv) panel._violentMv.visible = false
}

function showBuffs({ lbl_buff: label, pro_hp }: FightPanel, head: FightHeadBase): void {
  const describe = ({ id }: { id: number }) => getConfig<string>('mission_buff_json', `${id}.desc`, '')
  if (label)
    label.text = head
      .getAllBuffs()
      .map(describe)
      .filter(Boolean)
      .map((key) => tr(key))
      .join()
  if (!pro_hp?.list_buffProperty) return
  const sum = head.getBuffPropertys()
  renewRows(pro_hp.list_buffProperty, sum.getPropertysWPer())
  PropertySet.recyle(sum)
}

/** The bar goes when it has run empty, or shows somebody whom the player no longer fights. */
function settle(panel: FightPanel, head: FightHeadBase, value: number): void {
  const { pro_hp: bar, g_name: group, _myTarget: target } = panel
  const isWanted = value > 0 && panel._delegate.showTopHpBar() && !!target && target === head.id
  if (group) group.visible = isWanted
  if (isWanted || !bar) return
  bar.fightKey = ''
  bar.reset()
  panel.updateBossHp()
}

export function updateBossHp(panel: FightPanel, reset: boolean): void {
  const { pro_hp: bar, pro_hp_boss: small, monsterList, _bossIds } = panel
  if (reset) panel.__bossHead__ = null
  if (!bar || !small) return
  let head = panel.__bossHead__
  if (!head?.stage || !_bossIds.includes(head.id))
    head = monsterList.find(({ userType }) => userType === FightHeadType.Boss) ?? null
  panel.__bossHead__ = head
  // Some bosses hide until the player's quest leads to them.
  small.visible = !!head?.visible && head.hp > 0 && bar.fightKey !== keyOf(head)
  if (head && small.visible) small.value = (whole * head.hp) / head.maxHp
}

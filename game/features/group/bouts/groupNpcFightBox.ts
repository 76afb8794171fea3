/*
 * Asks whether the player wants a bout with one of the game's people, and carries it out. `show`
 * fetches the rival's card for his power, and `fight` sends the request through `fightAway`. A
 * good reply removes the box and leads by way of the replay to the result, whose closing brings
 * the player back. A refusal leaves the box open and leads back at once. The way back depends on
 * where the rival stands and which module the player was in before.
 */
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { fightAway } from '../../../battle/replay/fightAway'
import { openFightResult } from '../../../battle/results/openFightResult'
import { UIEvents } from '../../../core/const/events'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { getFriendInfo } from '../../../core/player/playerCards'
import { isThrottled } from '../../../core/view/delays'
import { FightType } from '../../../shared/fight'
import type { PlayerCard } from '../../../shared/playerCard'
import type { NpcRow } from '../../../shared/world/rows'
import { withLoading } from '../../../ui/loading/withLoading'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { UIOpen } from '../../../ui/views/uiOpen'
import { jumpTo } from '../../../world/router/jumpTo'
import { worldPorts } from '../../../world/worldPorts'

/** Somebody who stands in a sect, or at a numbered place of the world. */
type Rival = NpcRow & { scene?: number }

const CITY = 303
/** From there nothing leads back. */
const NOWHERE = 401
/**
 * Rivals here call for the event in `leadBack` only if the player came from the city. Those with
 * any other scene, or none, except `CITY` and `NOWHERE`, cause it wherever he came from.
 */
const WORLD_MAP = 0

/** Asks whether the player wants a bout with one of the game's people. */
export class GroupNpcFightBox extends UIComponent {
  declare rect: UIComponent
  declare role: CommonRoleComp
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare btn_no: Button
  declare btn_fight: Button

  static async show(npc: Rival): Promise<GroupNpcFightBox | undefined> {
    if (checkDayChange()) return undefined
    const { f } = await withLoading(getFriendInfo(npc.id))
    return UIOpen.openBox(new GroupNpcFightBox(npc, f))
  }

  constructor(
    private readonly npc: Rival,
    private readonly card: PlayerCard | undefined,
  ) {
    super()
    this.skinName = 'MenpaidadianConfirmSkin'
  }

  override onReady(): void {
    const { icon, name, sex } = this.npc
    this.role.setRoleData({ icon, sex })
    this.lbl_name.text = name
    // Without a card the power is shown as 0, and the bout can still be asked for.
    this.lbl_zhanli.text = String(this.card?.i.fp ?? 0)
    for (const exit of [this.rect, this.btn_no]) this.tap(exit, () => UI.remove(this))
    this.tap(this.btn_fight, () => {
      // The day is checked again because the box may have stood open since `show` checked it.
      if (!isThrottled(1000, 'npcFight') && !checkDayChange()) this.fight()
    })
  }

  private readonly fight = singly(() => {
    // Read before the bout starts, because by its end the current module may no longer be the one
    // that the player came from.
    const module = worldPorts.currentModule()
    const goBack = () => leadBack(this.npc, module)
    const ask = async () => {
      const reply = await paidRequest('gp.r', { npcId: this.npc.id })
      // Only a real reply closes the box; after a refusal the player can try again from it.
      if (isReply(reply)) UI.remove(this)
      else goBack()
      return reply
    }
    return fightAway(ask, FightType.npcDaily, (reply, close) =>
      openFightResult(Object.assign({}, reply, { awds: reply.award }), () => {
        close()
        goBack()
      }),
    )
  })
}

/** To where the rival stands, if the player came from there. */
function leadBack({ group, scene }: Rival, module: string): void {
  // A sect outweighs a scene. For a rival of sect 2, a player from `group_in` goes to
  // `group_in_2`, while one from `world` is not moved at all.
  if (group) {
    if (module === 'group' || module.startsWith('group_')) void jumpTo(`group_in_${group}`)
  } else if (scene === CITY) {
    // From elsewhere nothing happens, and the last branch is not tried either.
    if (module === 'city') void jumpTo('city')
  } else if (scene !== NOWHERE && (scene !== WORLD_MAP || module === 'city'))
    put(UIEvents.unselect_menu_enter_fight, false, 'city')
}

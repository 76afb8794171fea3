import { getGroupMapId } from '../../core/scenes/sects'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { standingIn } from '../../world/delegates/standingIn'
import { moduleOfFight } from '../menu/runningFight'

const toFight = 'btn_fight_back_png'

/** The picture of the button that leads back to where the player stands; none when he looks at it, or stands nowhere. */
export function wayBack(): string | undefined {
  const place = moduleOfFight()
  const module = ModuleBehavior.getCurModule()
  if (!place || (place !== 'group' && place === module)) return undefined
  const fight = standingIn()
  if (place === 'guildboss') return fight?.isIn() ? toFight : undefined
  if (place === 'city') return 'btn_back_303_png'
  if (place !== 'group') return toFight
  if (module.startsWith('group') && module !== 'groupMap') return fight?.isIn() ? undefined : toFight
  return `btn_back_${getGroupMapId(fight!.groupId)}_png`
}

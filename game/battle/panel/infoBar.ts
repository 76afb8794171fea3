/*
 * Fills the place bar at the top of the fight: how many players are here, what experience and
 * drops each kill brings, and how many doubled awards are left. refreshFightInfo is the entry; it
 * picks by kind of fight and mission row what is shown, and the helpers compute and write it.
 * Labels and lists of the bar are optional, and each write checks for its own. The WeakMap below
 * is the only state kept between calls.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import { kindOf } from '../../core/fight/fightKinds'
import { getItemIconRes } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { getBlock } from '../../core/net/getBlock'
import { getUserField } from '../../core/player/userField'
import { serverNow } from '../../core/time/serverClock'
import { paramNumber } from '../../core/util/param'
import { statusHtml } from '../../core/view/format'
import { setHtmlText } from '../../core/view/richText'
import { experienceSuits } from '../../models/arm/armBookGroups'
import { FightHeadType, FightType } from '../../shared/fight'
import { doubledThings } from '../../shared/killWorth'
import type { MissionRow } from '../../shared/world/rows'
import { renewRows } from '../../ui/widgets/listData'
import { dropWorth, experienceWorth } from '../roster/infoRows'
import type { FightPanel } from './fightPanel'
import type { PlaceBar } from './parts'

/** Who is here, and what that and the player's own merits make of each kill. */
export function refreshFightInfo(panel: FightPanel): void {
  const { cop_top: bar, _fightType: type, _data, _delegate } = panel
  if (!bar) return
  // The one added is the player himself, whom _data.ps leaves out: three others make 4.
  const players = _data.ps.length + 1
  if (kindOf(type).isContest) say(bar.lbl_num_player, players)
  const mission = kindOf(type).isMission && getConfig('mission_json', _delegate.cId)
  // A contest has its number by now; a kind that is no mission, or a mission without a row in the
  // table, ends here.
  if (!mission) return
  say(bar.lbl_num_player, players)
  if (type === FightType.group && _delegate.isOut()) countSects(panel, bar)
  showExperience(bar, mission, players)
  showDrop(panel, bar, mission)
}

function say(label: Label | undefined, text: string | number): void {
  if (label) label.text = String(text)
}

/**
 * Zero stands for both a missing block and a key without an entry.
 */
const doublesOf = (key: string) => getBlock('AwardBuff.getInfo')?.i[key] || 0
const nameOf = (propId: number) => tr(getItemRow(propId)?.name ?? '')

function showExperience(bar: PlaceBar, mission: MissionRow, players: number): void {
  const { expAdd: each, expAddMax: most } = mission
  // Experience is the first entry of doubledThings, which is why a drop index of 0 can mean no
  // second bonus in showDrop.
  const [experience] = doubledThings
  const left = doublesOf(experience.key)
  // Besides the switch, doubled carries the name for the row: it is the item's name while some are
  // left, else false.
  const { rows, total } = experienceWorth({
    players,
    each,
    most,
    suits: experienceSuits(),
    hasCard: getUserField('tq1.time') > serverNow(),
    doubled: left > 0 && nameOf(experience.propId),
  })
  say(bar.lbl_exp_tip1, tr('main@missionTip1', { v: each }))
  say(bar.lbl_exp_tip2, tr('main@missionTip2', { v: most }))
  showLeft(bar.lbl_exp_tip_3, left)
  if (bar.list_1) renewRows(bar.list_1, rows)
  say(bar.lbl_exp, total)
}

/** Where the number of players stands, with a second bonus before it and without. */
const besideDrop = 428
const alone = 318

function showDrop({ _data }: FightPanel, bar: PlaceBar, { drop }: MissionRow): void {
  const thing = drop > 0 ? doubledThings[drop] : undefined
  if (bar.g_double) bar.g_double.visible = !!thing
  // The number of players moves aside to make room for the second bonus, and back when there is
  // none.
  if (bar.gp_player) bar.gp_player.left = thing ? besideDrop : alone
  if (!thing) return
  const { key, propId } = thing
  const left = doublesOf(key)
  const seat = _data.ms.find(({ type }) => type === FightHeadType.PickCrossThread)
  // An empty seat has no holder, and must not match a player whose id is missing too.
  const isMine = !!seat?.holder && seat.holder === getUserField('uId')
  const { rows, total } = dropWorth(nameOf(propId), left > 0, isMine ? seatBonus() : null)
  // Where the item's row names no icon, the item id itself is used to find the picture.
  if (bar.img_drop) bar.img_drop.source = getItemIconRes(getItemRow(propId)?.icon ?? propId)
  if (bar.list_2) renewRows(bar.list_2, rows)
  say(bar.lbl_double, total)
  showLeft(bar.lbl_tip_1, left)
}

/**
 * Turns the fraction from the table into whole percent: 0.2 becomes 20.
 */
const seatBonus = () => Math.trunc(100 * paramNumber('crossThreadPosition'))

/** What is left, by label: marked-up text is dear, and this is asked for at every blow. */
const shown = new WeakMap<Label, number>()

function showLeft(label: Label | undefined, left: number): void {
  // A label not seen before gives undefined, so even a 0 is written the first time. Entries go
  // with their labels, as the map holds them weakly.
  if (!label || shown.get(label) === left) return
  shown.set(label, left)
  setHtmlText(label, tr('main@missionTip8', { v: statusHtml(left) }))
}

function countSects({ _data, _delegate }: FightPanel, bar: PlaceBar): void {
  // Only the group is needed for counting, so the player joins the others as a bare record.
  const here = [..._data.ps, { group: getUserField('group') }]
  // Fighters without a group never count as brothers. If the place belongs to group 7 and the
  // groups here are 7, 9, none and the player's own 7, the labels read 2 and 4.
  const brothers = here.filter(({ group }) => !!group && group === _delegate.groupId)
  say(bar.lbl_num_mymenpai, brothers.length)
  // The second number is everybody's.
  say(bar.lbl_num_othermenpai, here.length)
}

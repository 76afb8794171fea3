/*
 * Marks heads as owner, owner's mate or holder of the seat, and runs the button that leads to the
 * boss's owner. markOwners reads _ownership and goes over the monsters first, because the second
 * round over all heads needs the boss owners gathered there. statusChange decides whether the
 * button shows and with which icon. ownerClick starts from the same boss and owner data and either
 * selects a target or tells why it will not.
 */
import { tr } from '../../../framework/data/locale'
import { kindOf } from '../../core/fight/fightKinds'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { screens } from '../../core/session/screens'
import { type FighterId, FightHeadType as Kind } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { setEnabled } from '../../ui/widgets/greyed'
import { playMovie } from '../../ui/widgets/playMovie'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'
import { ownerIsMate } from './lookup'
import { markSeat } from './throne'

// Marks on heads

/** What the last look at the scene said of bosses, carts and the seat, on every head. */
export function markOwners(panel: FightPanel): void {
  const { _ownership: owners, monsterList, playerList, my } = panel
  if (!owners || !panel.playerFightScene()) return
  const bossOwners: FighterId[] = []
  for (const head of monsterList) {
    const role = panel.getFighterInfo(head.id)
    // A boss has an owner only if its target has an entry in owners.records. Otherwise setOwner
    // gets null and no id is gathered.
    const owner = role && owners.records.get(role.target ?? 0)
    if (role?.type === Kind.Boss) {
      panel.setOwner(head, owner ?? null)
      if (owner) bossOwners.push(role.target!)
    } else if (role?.type === Kind.Biaoche) disguise(panel, head, role, !!owner)
    else if (role?.type === Kind.PickCrossThread) markSeat(panel, head, role, owners)
  }
  // The player's own head may be missing. It is passed on as null, which onUpDateIsBossOwner
  // accepts.
  for (const head of [...monsterList, ...playerList, my ?? null]) {
    panel.onUpDateIsBossOwner(head, bossOwners)
    panel.onUpdateIsCorssThreadOwner(head, owners.seatTaker)
    panel.onUpDateIsCrossThreadHolder(head, owners.seatHolder)
  }
}

/** The face of a guard who has been woken. */
const guard = 234
const talkMs = 3000

/** A cart that is being robbed shows who defends it. */
function disguise(panel: FightPanel, head: FightHeadBase, role: Fighter, isRobbed: boolean): void {
  const disguiseId = isRobbed ? guard : 0
  // A missing disguiseId counts as 0. Returning when the face already fits keeps the cart from
  // crying out at each look: it speaks when a robbery begins, and not again while it lasts.
  if ((head.getUserInfo?.disguiseId ?? 0) === disguiseId) return
  // With the whole record: the cart's own picture comes back from its row.
  head.setUserInfo({ ...role, disguiseId })
  if (!isRobbed) return
  head.oneTalk('main@escortTalk1', 'left', talkMs)
  panel.talkDirChange(head, head)
}

export function onUpDateIsBossOwner(
  panel: FightPanel,
  head: FightHeadBase | null,
  owners: FighterId[],
): void {
  const record = head?.getUserInfo
  if (!head || !record) return
  const [first] = owners
  const isBossOwner = owners.includes(head.id)
  const { marksMates } = kindOf(panel._fightType)
  // Mates are measured against the first owner alone. With owners 9 and 12 of one guild, 9 is an
  // owner and no mate, while 12 gets both marks, provided the kind marks mates.
  const isMate = !!marksMates && first !== undefined && head.id !== first && panel.isSameGuild(head, first)
  const change: Partial<Fighter> = {}
  // The double negation makes a missing flag equal to false, so a record without marks is not
  // changed just to write false into it.
  if (!!record.isBossOwner !== isBossOwner) change.isBossOwner = isBossOwner
  if (!!record.isBossGuildOwner !== isMate) {
    change.isBossGuildOwner = isMate
    change.isMyGuildOwner = isMate && panel.getFighterInfo(first!)?.guild === panel._curGuildId
  }
  // Each change draws the head anew.
  if (Object.keys(change).length) head.setUserInfo(change)
}

// The button that leads to the owner

const bosses = ({ _data: { ms } }: FightPanel) => ms.filter(({ type }) => type === Kind.Boss)

/**
 * True as soon as one boss has the same target as the player.
 */
export function isAttackingOwner(panel: FightPanel): boolean {
  return bosses(panel).some(({ target }) => target === panel._myTarget)
}

export function bossStatus(panel: FightPanel): { die: boolean; monster: Partial<Fighter> } {
  const all = bosses(panel)
  // The first living boss speaks for all, and missing health counts as 0. If none lives, the last
  // one is given; with no boss at all, `die` is true and the monster is an empty object.
  const living = all.find(({ hp = 0 }) => hp > 0)
  return { die: !living, monster: living ?? all.at(-1) ?? {} }
}

export function statusChange(panel: FightPanel): void {
  const { btn_ownerAtk: button, _fightType: type, _ownerInfo: owner } = panel
  if (!button || !panel._isReady) return
  const isOpen = FunUnlockManager.i.isOpen(FunKey.ownerAtk)
  const { bossOwner } = kindOf(type)
  // All three must hold: the function is unlocked, the kind has a boss owner, and a boss still
  // lives. When the button is hidden its icon is left as it was.
  button.visible = isOpen && !!bossOwner && !panel.bossStatus().die
  if (!button.visible) return
  if (owner && owner.id === panel._myId) showIcon(panel, 'owner')
  else showIcon(panel, bossOwner === 'guild' && ownerIsMate(panel) ? 'ownerguild' : 'ownerAtk')
}

/** The sword turns round when it becomes a seal, and back. */
function showIcon(panel: FightPanel, icon: 'owner' | 'ownerguild' | 'ownerAtk'): void {
  const { img, g_mv: parent } = panel.btn_ownerAtk!
  // Going from owner to ownerguild changes one seal for another and needs no movie. Only a change
  // to or from ownerAtk plays it.
  const isTurn = (icon === 'ownerAtk') !== (panel._curOwnerIcon === 'ownerAtk')
  panel._curOwnerIcon = icon
  // This reads _curOwnerIcon when it runs, not the icon passed in. If the state changes again
  // during the movie, its end shows the latest icon.
  const show = () => {
    img.source = `icon_main_fight_${panel._curOwnerIcon}_png`
    setEnabled(img, true, false)
  }
  if (!isTurn) {
    show()
    return
  }
  const completeFunc = () => {
    show()
    movie.dispose()
  }
  // completeFunc uses `movie`, so it can run only once this assignment is done.
  const movie = playMovie({ movie: 'btn_switch_1_ske_json', parent, context: panel, completeFunc })
}

/** Takes the player to whoever stands between him and the boss. */
export function ownerClick(panel: FightPanel): void {
  const tip = (key: string) => screens.tooltip(tr(`main@${key}`))
  const { die, monster } = panel.bossStatus()
  const { _ownerInfo: owner } = panel
  // A range of 0 refuses members of the player's own camp, and 2 refuses fighters of his own
  // server. With other values neither refusal applies.
  const range = panel.atkRange()
  if (die) tip('wbOwnerTip1')
  else if (!owner) select(panel, monster)
  else if (owner.id === panel._myId) tip('wbOwnerTip')
  else if (kindOf(panel._fightType).marksMates && ownerIsMate(panel)) tip('wbOwnerTip5')
  else if (panel.isAttackingOwner()) tip('wbOwnerTip4')
  else if (range === 0 && panel.isMyCamp(owner.id)) panel.campTip()
  else if (range === 2 && panel.isMyServer(owner)) panel.serverTip()
  else select(panel, owner)
}

function select(panel: FightPanel, role: Partial<Fighter>): void {
  // The record goes along with the id. When the boss is meant, it is a living one, since
  // ownerClick has dealt with `die` before.
  void panel.selectTarget(role.id, panel._delegate.sceneId(), role, null)
}

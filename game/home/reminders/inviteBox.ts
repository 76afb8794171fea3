/*
 * Shows one player's invitation to a fight and, on yes, takes the invited player there. onReady
 * matches the scene key against an ordered table of marks; the reader found beside the mark turns
 * the key into a Target, whose name and boss flag drive label and icon and whose go is kept for
 * onYes. A key that fits no mark leaves the target undefined: the box still appears, with an empty
 * place name, and yes merely closes it. The check box works apart from that and stores its setting
 * at each change, not when the box closes.
 */
import { Event } from '../../../engine/events/event'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { OpenModule } from '../../core/openers/openModule'
import { setGameSetValue } from '../../core/player/gameSet'
import { isInviteRefusedToday } from '../../core/player/guides'
import * as sceneNames from '../../core/scenes/sceneNames'
import { setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { setForeignText } from '../../core/view/richText'
import { jumpTo } from '../../world/router/jumpTo'
import { CallBox, follow, goToMission } from './callBox'
import { type TrialKind, trials } from './trials'

export interface FightInvitation {
  name?: string
  /** Key of the scene. */
  scene: string
}

interface Target {
  name: string
  isBoss?: boolean
  go(): unknown
}

type Read = (key: string) => Target

/** The number in that place of the key. */
const field = (key: string, place: number) => Number(key.split('_')[place])

/**
 * The two mission keys differ in shape, so the caller says how to find the id: 'main_1203' is
 * split at 'main_' and gives 1203.
 */
const mission =
  (idOf: (key: string) => number): Read =>
  (key) => ({ name: sceneNames.getMissionSceneName(idOf(key)), go: () => goToMission(idOf(key)) })

/**
 * For 'dailyFb_12' the id is 12; it names the scene at once and is read again when go opens the
 * trial.
 */
const trial =
  (kind: TrialKind, nameOf: (id: number) => string, isBoss = false): Read =>
  (key) => ({ name: nameOf(field(key, 1)), isBoss, go: () => trials[kind].open(field(key, 1)) })

const tomb = (id: number, cId: number, cross: boolean): Target => ({
  name: sceneNames.getTombSceneName(cId, cross),
  go: () => OpenModule.enterTombFight({ cId, id }),
})

/** By what a key holds; the first that fits counts. */
const targets: [mark: string, read: Read][] = [
  ['lwb_', () => ({ name: tr('main@jinlanBoss'), go: () => jumpTo('leaveBattle', openGuildBoss) })],
  ['main_', mission((key) => Number(key.split('main_')[1]))],
  ['mission_', mission((key) => field(key, 1))],
  ['dailyFb_', trial('dailyFb', sceneNames.getDailyBossSceneName, true)],
  ['guildFb_', trial('guildFb', sceneNames.getGuildDailySceneName, true)],
  ['practice_', trial('practice', sceneNames.getPracticeSceneName)],
  ['yumenPass_', trial('yumenPass', sceneNames.getYumenPassSceneName)],
  ['heroLand_', trial('heroLand', sceneNames.getHeroLandSceneName)],
  ['tomb_', (key) => tomb(field(key, 1), field(key, 2), false)],
  [
    'crossTomb_',
    (key) => {
      // 'crossTomb_7:3' gives id 7 and cId 3. Its capital T keeps it from matching 'tomb_' above,
      // since includes minds case.
      const [place = '', boss = ''] = key.split(':')
      return tomb(field(place, 1), field(boss, 0), true)
    },
  ],
]

/**
 * The session value is set before the jump starts, so that it is there for whatever opens.
 */
function openGuildBoss(): void {
  setSessionValue('fight_guildboss', 1)
  follow(() => OpenModule.jumpToGb())
}

const patience = 10
const colours = { boss: 0xdf853c, place: 0x455763, edge: 0x32231b }

/** Another player asks for company in a fight. */
export class InviteBox extends CallBox {
  declare lbl_name: Label
  declare lbl_boss: Label
  declare img_icon: Image
  declare check_invite: CheckBox
  private target: Target | undefined

  constructor() {
    super()
    this.skinName = 'PanelInviteSkin'
  }

  override onReady({ name, scene }: FightInvitation): void {
    this.target = targets.find(([mark]) => scene.includes(mark))?.[1](scene)
    const { lbl_boss, check_invite, target } = this
    setForeignText(this.lbl_name, name)
    // Both flags change together, as an element that is merely invisible would keep its room in
    // the layout.
    this.img_icon.visible = this.img_icon.includeInLayout = !!target?.isBoss
    lbl_boss.text = target?.name ?? ''
    lbl_boss.textColor = target?.isBoss ? colours.boss : colours.place
    lbl_boss.stroke = target?.isBoss ? 2 : 0
    lbl_boss.strokeColor = colours.edge
    // Set before the listener is attached, so that filling in the box is not taken for a choice of
    // the player.
    check_invite.selected = isInviteRefusedToday()
    this.disposeArr.push(addDisposableListener(check_invite, Event.CHANGE, this.inviteChange, this))
    this.waitFor(patience)
  }

  inviteChange(): void {
    const isRefused = this.check_invite.selected
    setGameSetValue('inviteFightToday', isRefused ? serverNow() : 0)
    if (isRefused) put('remove_invite')
  }

  onYes(): void {
    this.removeMe()
    // go can be passed without its object because the readers build it as a closure over the key
    // and it never uses this.
    if (this.target) follow(this.target.go)
  }
}

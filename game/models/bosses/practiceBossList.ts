import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { checkRes } from '../../core/activity/activityConfigs'
import type { AnswerTo, CrossBoss } from '../../core/net/replies'
import { keepBlock } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import type { TrialRow } from '../../shared/tables'
import { askFor } from '../askFor'
import { EventBossList } from './eventBossList'
import type { BossRecord } from './trialBoss'
import type { Question } from './trialBossList'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Answered with a promise: what the player has bought is known again, and the tables of the round stand. */
    on_reset_practice: true
    on_reset_yumenPass: true
  }
}

const FIRST_MAP = 109

/** The bosses of the practice grounds: each round opens one map of them. */
export class PracticeBossList extends EventBossList {
  static get i(): PracticeBossList {
    return singleton(PracticeBossList)
  }

  /** The page with what can be won opens by itself the first time. */
  isOpenDetail = true
  private shownType = 0

  constructor() {
    super({
      table: 'cross_experience',
      reminders: 'practice',
      scene: 'practice',
      block: 'BloodyBoss.getList',
      figures: 'bloodybattle_npc_',
    })
    onSessionEnd(() => {
      this.isOpenDetail = true
    })
  }

  get openType(): number {
    return this.activity?.mapType ?? FIRST_MAP
  }

  /** Another round may lead to another map. */
  override getList() {
    if (this.shownType !== this.openType) {
      this.forget()
      this.shownType = this.openType
    }
    return super.getList()
  }

  /** What the player has bought in this round; the packs themselves are asked for when they show again. */
  async getActivityPart(): Promise<void> {
    cache.reset('CEGift.getList')
    const reply = await askFor('ac.xb', {})
    if (reply) keepBlock('Practice.getInfo', reply, 'ac.xb')
  }

  protected override has({ type }: TrialRow): boolean {
    return type === this.openType
  }

  protected override question(id: number[]): Question<'cr.a'> {
    return ['cr.a', { ...(id.length && { id }), type: this.openType, ...this.roundToTest() }]
  }

  protected override recordsOf({ l }: AnswerTo<'cr.a'>): Record<string, BossRecord> {
    return Object.fromEntries((l as CrossBoss[]).map((record) => [record.id, record]))
  }

  protected override keep({ p, t }: AnswerTo<'cr.a'>): object {
    return { p, t }
  }
}

/** The page of the gifts also opens from the bag. */
on('on_reset_practice', () =>
  Promise.all([
    PracticeBossList.i.getActivityPart(),
    checkRes('cross_experience_json'),
    checkRes('cross_experience_buy_json'),
  ]),
)

import type { RankReply, RankRow } from '../../../models/rankDataCache'

export interface HurtRow extends RankRow {
  uId: number
  name: string
  score: number
  rank: number
}

/** Who has hurt a boss most, while the player's own part grows blow by blow. */
export class LiveRanking {
  readonly rows: HurtRow[]
  readonly own: HurtRow
  private readonly start: number

  /** The server has added the whole fight already; what it comes to is shown as it happens. */
  constructor({ l, self }: RankReply, { uId, name }: { uId: number; name: string }, fought: number) {
    const known = (l as HurtRow[]).find((row) => row.uId === uId)
    const score = known?.score ?? Number(self.score ?? 0)
    this.start = Math.max(0, score - fought)
    this.own = { uId, name, score: this.start, rank: l.length + 1 }
    this.rows = [...(l as HurtRow[]).filter((row) => row.uId !== uId).map((row) => ({ ...row })), this.own]
    this.sort()
  }

  /** True when somebody was overtaken. */
  hurt(damage: number): boolean {
    this.own.score = this.start + damage
    const above = this.rows[this.own.rank - 2]
    if (!above || above.score >= this.own.score) return false
    this.sort()
    return true
  }

  private sort(): void {
    this.rows.sort((a, b) => b.score - a.score)
    for (const [at, row] of this.rows.entries()) row.rank = at + 1
  }
}

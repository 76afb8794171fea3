import type { QuestPlotLine } from '../../shared/world/rows'

/** A line as the dialogue plays it: whoever speaks may be given himself in place of a number. */
export interface SpokenLine extends QuestPlotLine {
  roleInfo?: object
  [field: string]: unknown
}

export interface PlotOptions {
  plot: SpokenLine[]
  /** The line to begin with; the first where there is none of that number. */
  jumpTo: number
  /** Hears the line behind each choice, and nothing at the end. */
  callBk(answer?: number | null): void
}

/** What people offer while they speak, by the numbers that badges, pictures and guides know too. */
export enum TalkAction {
  add_group = 1,
  quit = 3,
  show_group_task = 4,
  teach = 5,
  show_property = 7,
  accept_quest = 8,
  refuse_quest = 9,
  challenge1 = 10,
  challenge2 = 11,
  guan_xi = 14,
  qing_gong_duo_bi = 22,
  zheng_mian_ying_zhan = 23,
  su_su_li_kai = 24,
  personal_boss = 27,
  add_guild = 28,
  create_guild = 29,
  group_task_goto = 30,
  quit_to_group_map = 31,
  npc_fate = 32,
  arena = 33,
  police = 34,
  group_task_lottery = 35,
  patrol_brother = 36,
  bxs_rank = 37,
  bxs_jhl = 38,
  xsd_wlsj = 39,
  shou_tu = 40,
  gua_ji = 41,
  escort = 42,
}

export interface TalkButton {
  type: TalkAction
  enabled?: boolean
}

/** An answer in words. */
export interface TalkOption {
  type: string
  label: string
}

/** What the player chose: a button, the type of an answer in words, or just to go on. */
export type TalkAnswer = TalkAction | string | null

/**
 * What the dialogue shows. While one page stands, the next one keeps what it doesn't name itself. A page closes through
 * its callback alone.
 */
export interface TalkOptions {
  /** Who speaks: a row of a table, a player, or just a figure. Without anybody it is told. */
  info?: object | null
  isLeft?: boolean
  /** A locale key or the text itself. */
  talk?: string
  greenBtns?: TalkButton[]
  /** After the green ones. */
  redBtns?: TalkButton[]
  optionBtns?: TalkOption[]
  /** A tap on the figure asks who that is. */
  isShowProperty?: boolean
  bg?: string
  callBk?(answer: any, ...about: any[]): unknown
  callBackContext?: unknown
  callBkArg?: unknown[]
}

/** The panel in which people speak stands in a lower layer, which puts its functions here. */
export const talks: {
  plot?(options: PlotOptions): void
  close?(): void
} = {}

import { getLocaleType } from '../../../framework/data/locale'
import { is } from '../../../framework/runtime/is'
import type { ConfirmOptions } from '../../core/session/screens'
import type { Clipboard } from './clipboard'
import { getPlatComp, getPlatform, reloadConfirm } from './registry'

type Row = Record<string, unknown>

/** What every host offers, be it nothing. Adapters put their own in the place of these. */
export interface PlatformComponents {
  reload: { support: boolean; reload(): void; confirm(options: string | ConfirmOptions): unknown }
  collect: { support: boolean; collect(): void; onCollect(a: unknown, b: unknown): void }
  fb: { support: boolean; openHomePage(): void }
  /** Customer service. */
  kefu: { support: boolean; getText(): string; open(): unknown }
  /** Store rating. */
  review: { support: boolean; open(): void }
  locate: MoneyDisplay
  progress: { update(...args: unknown[]): void }
  /** Milestones of the start and the login. */
  phase: { phase(name: string, data?: unknown): void }
  screenOn: { on(): void; off(): void }
  stat: { stat(...args: unknown[]): void }
  preview: { goto(...args: unknown[]): void }
  clipboard: Clipboard
}

interface MoneyDisplay {
  locate: string
  currency: string
  /** With "{money}" where the amount belongs. */
  symbol: string
  getRechargeText(money: number | string): string
  /** The row's price in this currency, else its general one. */
  getRechargeValue(row: Row, field: string): any
  getRechargeObjectText(row: Row, field: string): string
}

const nothing = (): void => {}

export function defaultComponents(clipboard: Clipboard): PlatformComponents {
  return {
    reload: { support: true, reload: reloadGame, confirm: reloadConfirm },
    collect: { support: false, collect: nothing, onCollect: nothing },
    fb: { support: false, openHomePage: nothing },
    kefu: { support: false, getText: () => '', open: nothing },
    review: { support: false, open: nothing },
    locate: moneyDisplay(),
    progress: { update: nothing },
    phase: { phase: nothing },
    screenOn: { on: nothing, off: nothing },
    stat: { stat: nothing },
    preview: { goto: nothing },
    clipboard,
  }
}

function reloadGame(): void {
  if (is.xyx() || is.baidu()) getPlatform().exit()
  else location.reload()
}

/** Editions replace the currency alone, so each call reads the component that stands there now. */
function moneyDisplay(): MoneyDisplay {
  const current = () => getPlatComp('locate')!
  return {
    locate: getLocaleType(),
    currency: 'cny',
    symbol: '￥{money}',
    getRechargeText: (money) => current().symbol.replace('{money}', () => String(money)),
    getRechargeValue: (row, field) => row[`${field}_${current().currency}`] || row[field] || undefined,
    getRechargeObjectText: (row, field) =>
      current().getRechargeText(current().getRechargeValue(row, field) ?? ''),
  }
}

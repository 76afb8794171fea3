import type { ItemOptions, ItemRecord, PropItemData } from './propItemData'

const fields = [
  'propId',
  'cId',
  'toId',
  'showPropId',
  'toNum',
  'num',
  'number',
  'quality',
  'lv',
  'coe',
  'source',
  'double',
  'isKillAwd',
  'belong',
  'special',
  'isNew',
  'isGet',
] satisfies (keyof PropItemData)[]
const options = ['nameVisible', 'numVisible', 'chooseVisible', 'levelVisible'] satisfies (keyof ItemOptions)[]

/** Remembers what a cell shows: fast lists bind every cell in view at each layout, mostly to what it shows already. */
export class LastShown {
  private record: ItemRecord | null = null
  private readonly values: unknown[] = []

  forget(): void {
    this.record = null
  }

  /** Records and models also change in place. */
  isChangedBy(record: ItemRecord): boolean {
    let isChanged = record !== this.record
    this.record = record
    const compare = (value: unknown, at: number) => {
      if (this.values[at] === value) return
      this.values[at] = value
      isChanged = true
    }
    const data = record as PropItemData
    for (let i = 0; i < fields.length; i++) compare(data[fields[i]], i)
    const { opts } = data
    for (let i = 0; i < options.length; i++) compare(opts?.[options[i]], fields.length + i)
    return isChanged
  }
}

import { setDefaultFamily, usePageFont } from '../../../engine/text/fonts'

/** Comes with the page, for what shows before the game's own font has arrived, or when it cannot. */
export const firstFamily = 'FirstWords'

export function registerFirstFont(): void {
  setDefaultFamily(firstFamily)
  usePageFont(firstFamily, '重').catch(console.warn)
}

import { BitmapLabel } from '../../engine/text/bitmapLabel'
import { Label } from '../../engine/text/label'
import { Group } from '../../engine/ui/group'
import { Bitmap } from '../../engine/ui/image'
import { FastComp } from './fastComp'
import type { ItemElement } from './itemElements'

/** Kinds of elements that are drawn together. */
export const DisplayGroupType = { img: 0, fnt: 1, text: 2, comp: 3, fastComp: 4, movieView: 5 } as const
export type DisplayGroupType = (typeof DisplayGroupType)[keyof typeof DisplayGroupType]

/** Movie components of the game carry this static mark, so that the framework need not know them. */
export interface MovieViewClass {
  readonly isMovieView: true
}

export function getDefineType(element: ItemElement, knowsMovies: boolean): DisplayGroupType {
  if (knowsMovies && (element.constructor as Partial<MovieViewClass>).isMovieView)
    return DisplayGroupType.movieView
  if (element instanceof Bitmap || (element instanceof Group && !element.numChildren))
    return DisplayGroupType.img
  if (element instanceof BitmapLabel) return DisplayGroupType.fnt
  if (element instanceof Label) return DisplayGroupType.text
  return element instanceof FastComp ? DisplayGroupType.fastComp : DisplayGroupType.comp
}

/*
 * Describes the parts of a treasure's picture and switches its movies, with visibility, file and
 * disposal all following one condition.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ItemQuality } from '../../../core/view/format'
import type { MovieView } from '../../../ui/widgets/movieView'

/** A treasure's picture with its stars. */
export type BookPicture = Component & {
  img_quality: Image
  img_weapon: Image
  img_piece: Image
  g_ani: MovieView
  grp_effect: Group
  g_star: Group & { list_star: List }
  list_star: List
  lbl_lv: Label
}

/** Light runs round what is precious. */
export function showPreciousLight(movie: MovieView, quality: number): void {
  playWhile(movie, 'icon_2_ske_json', quality >= ItemQuality.ORANGE)
}

/**
 * Meant to be called again at every redraw: a view reused for another entry hides and disposes the
 * movie when the condition no longer holds, and a later true sets the file anew.
 */
export function playWhile(movie: MovieView, file: string, isOn: boolean): void {
  movie.visible = isOn
  if (isOn) movie.file = file
  else movie.dispose()
}

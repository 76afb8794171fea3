/*
 * Joins the kinds of many painting folders into one lookup for pictures and one for movies, and
 * finds the folder a kind came from. The tables are grouped by folder first, because painterOf
 * searches that grouping; the flat lookups have lost the folder names. A new folder's kinds can be
 * drawn only once its table is entered here. Kind names have to be unique across folders, since a
 * flat lookup keeps the last entry of a name while painterOf stops at the first.
 */
import { companyKinds, companyMovies } from './company/kinds'
import { diceKinds, diceMovies } from './dice/kinds'
import { escortKinds, escortMovies } from './escort/kinds'
import { fightKinds } from './fights/kinds'
import { houseKinds, houseMovies } from './house/kinds'
import { kitKinds } from './kit/kinds'
import { kitchenKinds, kitchenMovies } from './kitchen/kinds'
import { landKinds } from './land/kinds'
import { movieKinds } from './movies/kinds'
import { palaceMovies } from './palace/kinds'
import { peopleKinds, peopleMovies } from './people/kinds'
import { rankKinds } from './ranks/kinds'
import type { MovieKind, PictureKind } from './recipes'
import { scrollKinds, scrollMovies } from './scroll/kinds'
import { storyKinds } from './story/kinds'
import { thingKinds } from './things/kinds'
import { towerKinds, towerMovies } from './tower/kinds'
import { townKinds, townMovies } from './town/kinds'
import { trialKinds, trialMovies } from './trials/kinds'
import { verseKinds } from './verses/kinds'
import { wareKinds } from './wares/kinds'
import { washKinds } from './washes/kinds'
import { welfareKinds, welfareMovies } from './welfare/kinds'

/** Kinds by the folder that paints them. When code changes, only what its folder paints is painted again. */
const PICTURES: Record<string, Record<string, PictureKind>> = {
  company: companyKinds,
  dice: diceKinds,
  escort: escortKinds,
  house: houseKinds,
  kit: kitKinds,
  kitchen: kitchenKinds,
  land: landKinds,
  people: peopleKinds,
  ranks: rankKinds,
  scroll: scrollKinds,
  story: storyKinds,
  things: thingKinds,
  tower: towerKinds,
  town: townKinds,
  trials: trialKinds,
  verses: verseKinds,
  wares: wareKinds,
  washes: washKinds,
  welfare: welfareKinds,
}
/**
 * A folder that paints both sorts has the same key here as in PICTURES, so painterOf gives one
 * answer for it.
 */
const MOVIES: Record<string, Record<string, MovieKind>> = {
  company: companyMovies,
  dice: diceMovies,
  escort: escortMovies,
  fights: fightKinds,
  house: houseMovies,
  kitchen: kitchenMovies,
  movies: movieKinds,
  palace: palaceMovies,
  people: peopleMovies,
  scroll: scrollMovies,
  tower: towerMovies,
  town: townMovies,
  trials: trialMovies,
  welfare: welfareMovies,
}

/**
 * Merging into a fresh object leaves the folders' own tables unchanged.
 */
export const PICTURE_KINDS: Record<string, PictureKind> = Object.assign({}, ...Object.values(PICTURES))
export const MOVIE_KINDS: Record<string, MovieKind> = Object.assign({}, ...Object.values(MOVIES))

/** The folder that paints a kind of picture or movie. */
export const painterOf = (kind: string): string =>
  [...Object.entries(PICTURES), ...Object.entries(MOVIES)].find(([, kinds]) => kind in kinds)![0]

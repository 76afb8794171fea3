import { type Mark, spark } from '../marks/light'
import { drop, petal, shard } from '../marks/pieces'

/** The hand of a sect: its light, what is brighter and darker than that, and what flies off its blows. */
export interface Style {
  light: string
  core: string
  dark: string
  /** One flying piece of the given size. */
  piece(size: number): Mark
}

/** By the sect's number; 0 belongs to nobody. */
export const STYLES: Style[] = [
  { light: '#f4d9a0', core: '#ffffff', dark: '#2a1c14', piece: (size) => spark(size, '#f4d9a0') },
  { light: '#ffc23c', core: '#fff6cf', dark: '#5a2c06', piece: (size) => spark(size, '#ffd066') },
  { light: '#9fe6cf', core: '#ffffff', dark: '#123a3a', piece: (size) => spark(size, '#c9fff0') },
  { light: '#ff8fa8', core: '#fff0f2', dark: '#5a1226', piece: (size) => petal(size, '#f06a88') },
  { light: '#f0a040', core: '#ffeec4', dark: '#4a2408', piece: (size) => shard(size, '#c98a3c') },
  { light: '#7fd0ff', core: '#f4fcff', dark: '#12304f', piece: (size) => shard(size, '#a9e2ff') },
  { light: '#b07af0', core: '#f3e6ff', dark: '#210f3a', piece: (size) => drop(size, '#9a5ae0') },
]

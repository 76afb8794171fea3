import type { Group } from '../ui/group'
import { DisplayContainer } from './displayContainer'

export interface StageOptions {
  /** The page element that gets the canvas; its size is watched. */
  host: HTMLElement
  /** Design width; the height follows the window's shape. Default 750. */
  contentWidth?: number
  /** Used for windows wider than portrait, which are letterboxed to the design shape. Default 1334. */
  contentHeight?: number
  /** Drawn frames per second, default 30. */
  frameRate?: number
  background?: number
}

/** RESIZE on every change of size; ACTIVATE and DEACTIVATE follow the page's visibility. */
export declare class Stage extends DisplayContainer {
  readonly width: number
  readonly height: number
  frameRate: number
  maxTouches: number
  readonly canvas: HTMLCanvasElement
  /** The layer for full-stage groups. */
  readonly root: Group
  /** Stage pixels per page pixel and the canvas's place on the page, for real page inputs laid over it. */
  readonly pageScale: number
  static create(options: StageOptions): Promise<Stage>
  setContentSize(width: number, height: number): void
  /** Draws at once, for tests and snapshots. */
  render(): void
  dispose(): void
}

export interface EngineCounts {
  textures: number
  listeners: number
  displayObjects: number
}

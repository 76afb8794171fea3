/** Something drawn once for all who show the same. */
export interface SharedPicture {
  readonly key: string
  readonly pixels: number
  users: number
  free(): void
}

/** Pictures by what they show. Those nobody shows at the moment are kept up to a limit: screens open again. */
export class SharedPictures<P extends SharedPicture> {
  private readonly pictures = new Map<string, P>()
  /** Oldest first. */
  private readonly idle = new Set<P>()
  private idlePixels = 0

  constructor(private readonly idleLimit: number) {}

  /** For one more user, if it is there. */
  find(key: string): P | null {
    const picture = this.pictures.get(key)
    if (!picture) return null
    if (this.idle.delete(picture)) this.idlePixels -= picture.pixels
    picture.users++
    return picture
  }

  take(key: string, draw: () => P): P {
    const known = this.find(key)
    if (known) return known
    const picture = draw()
    this.pictures.set(key, picture)
    picture.users++
    return picture
  }

  release(picture: P, mayReturn: boolean): void {
    if (--picture.users) return
    if (!mayReturn) {
      this.free(picture)
      return
    }
    this.idle.add(picture)
    this.idlePixels += picture.pixels
    this.dropIdle(this.idleLimit)
  }

  /** Frees pictures out of use until no more than so many pixels are left. */
  dropIdle(limit = 0): void {
    for (const picture of this.idle) {
      if (this.idlePixels <= limit) return
      this.idle.delete(picture)
      this.idlePixels -= picture.pixels
      this.free(picture)
    }
  }

  private free(picture: P): void {
    this.pictures.delete(picture.key)
    picture.free()
  }
}

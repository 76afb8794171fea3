/** What the start asks of the home bundle, which stands above it. */
export interface HomeModule {
  buildHome(storyEnded?: boolean): Promise<void>
  prepareHome(): void
}

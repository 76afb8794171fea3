import type { Plugin } from 'vite'

/**
 * Each test file has a page of its own, which asks for all sources again. In a run that watches nothing they stay as they are,
 * so that the browser need not ask: most of a file's time would go by with that.
 */
export const keptSources = (): Plugin => ({
  name: 'kept-sources',
  configureServer({ config, middlewares }) {
    if (config.server.watch !== null) return
    middlewares.use(({ url = '' }, response, next) => {
      if (/\.ts(\?|$)/.test(url)) {
        const setHeader = response.setHeader.bind(response)
        response.setHeader = (name, value) =>
          setHeader(name, name === 'Cache-Control' ? 'max-age=3600' : value)
      }
      next()
    })
  },
})

/*
 * Replaces the renderer with a module that throws and then loads the service and model files one
 * by one, so that a direct or indirect import of it is reported with the file's name.
 */
import { expect, test, vi } from 'vitest'

vi.mock('pixi.js', () => {
  throw new Error('it draws')
})

/**
 * Without the eager option the glob gives functions, so nothing is imported until the loop calls
 * them.
 */
const files = import.meta.glob(['./core/**/*.ts', './models/**/*.ts', './shared/**/*.ts', '!**/*.test.ts'])

test('services and models draw nothing: every file loads without a renderer', async () => {
  // Failures are collected instead of thrown, so one run names all files concerned.
  const failures: string[] = []
  for (const [file, load] of Object.entries(files))
    await load().catch((error) => failures.push(`${file}: ${error.cause ?? error}`))
  expect(failures).toEqual([])
})

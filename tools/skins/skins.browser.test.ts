/*
 * Builds each skin of the default theme and of the further theme files once, and expects that
 * nothing is written to console.error meanwhile. Pictures are not loaded, and missing component
 * classes are replaced by a plain Component, so neither can cause a complaint here.
 */
import { expect, test, vi } from 'vitest'
import '../../framework/ombrel'
import '../../engine/resource/pictureTypes'
import { resources } from '../../engine/resource/resourceManager'
import { assetAdapter } from '../../engine/ui/image'
import { findClass, registerClass } from '../../framework/runtime/registry'
import { Component } from '../../framework/ui/component'
import { JSONParseClass } from '../../framework/ui/skins/jsonParseClass'
import { ELEMENTS } from '../resources/skinSchema'

const json = async (path: string) => (await fetch(`/resource/${path}`)).json()

test('every skin of the game builds without a complaint', async () => {
  assetAdapter.getAsset = () => {}
  await resources.loadConfig('/resource/default.res.json', '/resource/')
  // Features bring their components with them; here only the skins count.
  for (const [name, { type }] of Object.entries(ELEMENTS))
    if (name.startsWith('game:') && !findClass(type)) registerClass(type, Component)
  // Holds the arguments of each console.error call, so a failing test prints the complaints
  // themselves.
  const complaints: unknown[][] = []
  vi.spyOn(console, 'error').mockImplementation((...words) => complaints.push(words))
  const list = await json('default.res.json')
  // Matches theme_json and names such as theme_fight_json. The default theme is fetched by its
  // file name below.
  const themes = list.resources.filter(({ name }: { name: string }) => /^theme(_\w+)?_json$/.test(name))
  const files = await Promise.all(
    ['default.thm.json', ...themes.map((each: { url: string }) => each.url)].map(json),
  )
  for (const file of files) JSONParseClass.setData(file)
  const names = files.flatMap((file) => Object.keys(file))
  for (const name of names) new (JSONParseClass.findSkin(name)!)()
  // Gives console.error back before the checks, which may fail and throw.
  vi.restoreAllMocks()
  expect(complaints).toEqual([])
  // Without any skins there would be no complaints either, so an empty list must not pass.
  expect(names.length).toBeGreaterThan(40)
})

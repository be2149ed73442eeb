import type { Component } from 'vue'
import type { PageTable } from './types'

/** Cache of the page views that have been loaded. */
export const loadedViews = new Map<string, Component>()

let load: PageTable['load']

export function setViewLoader(loader: typeof load) {
  load = loader
}

export async function loadView(path: string, isPreload?: boolean): Promise<Component> {
  const view = loadedViews.get(path) ?? (await load(path, isPreload))
  loadedViews.set(path, view)
  return view
}

import type { Component } from 'vue'

/** Cache of the page views that have been loaded. */
export const loadedViews = new Map<string, Component>()

let load: (path: string) => Promise<Component>

export function setViewLoader(loader: typeof load) {
  load = loader
}

export async function loadView(path: string): Promise<Component> {
  const view = loadedViews.get(path) ?? (await load(path))
  loadedViews.set(path, view)
  return view
}

import type { Component } from 'vue'

/** The views of pages that have been opened in this run; they need no loading again. */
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

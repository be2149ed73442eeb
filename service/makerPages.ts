import { htmlReply, type Reply } from './http/reply'

/** The maker's web pages and web site. */
export function readMakerPage(path: string): Reply {
  return htmlReply(`<!doctype html><title>Gradwyn</title><p>${path.length}`)
}

import { mediaDirectory } from "./paths"

let folder = `${mediaDirectory}/picked`

/** Where files that the user chooses are kept from now on, until they are sent. */
export const keepPickedFilesIn = (path: string): void => {
  folder = path
}

/** For one of them. Its name begins with an id of its own. */
export const makePickedPath = (name: string): string =>
  `${folder}/${crypto.randomUUID()}_${name.replace(/[/\\]/g, "_")}`

import { mediaDirectory } from "./paths"

let folder = `${mediaDirectory}/picked`

/** Sets the folder for files that the user picks. They stay there until they are sent. */
export const keepPickedFilesIn = (path: string): void => {
  folder = path
}

/** A path for a picked file. A random id makes its name unique. */
export const makePickedPath = (name: string): string =>
  `${folder}/${crypto.randomUUID()}_${name.replace(/[/\\]/g, "_")}`

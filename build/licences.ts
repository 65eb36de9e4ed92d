import { readdirSync, readFileSync, writeFileSync } from "node:fs"
import { join, resolve } from "node:path"
import type { Plugin } from "vite"

/** These packages come without a licence text; the other one has the same authors and licence. */
const SAME_LICENCE: Record<string, string> = {
  "@react-native/normalize-colors": "react-native",
  "tiny-case": "yup",
}

/** Folders of the packages that a build has put into its files so far, also into its workers. */
const bundled = new Set<string>()

/**
 * Writes `licences.txt`: the licences of all packages that are part of the built files. The build
 * of the workers and that of the service worker need this plugin as well.
 */
export const licences = (): Plugin => {
  let root = ""
  return {
    name: "licences",
    apply: "build",
    configResolved: (config) => {
      root = config.root
    },
    generateBundle: (_options, bundle) => {
      for (const output of Object.values(bundle)) {
        const sources = output.type === "chunk" ? output.moduleIds : output.originalFileNames
        for (const source of sources) {
          const folder = /^\0?(.*node_modules\/(?:@[^/]+\/)?[^/]+)\//.exec(source)?.[1]
          if (folder) bundled.add(resolve(root, folder))
        }
      }
    },
    // The service worker comes last, so the file is complete then.
    writeBundle: ({ dir }) => {
      const notices = [...bundled].map((folder) => describe(folder, root)).sort()
      writeFileSync(join(dir!, "licences.txt"), `${INTRODUCTION}\n\n${notices.join("\n\n")}\n`)
    },
  }
}

const INTRODUCTION = "This client contains the following packages, under these licences."

const describe = (folder: string, root: string) => {
  const { name, version, license, homepage } = JSON.parse(
    readFileSync(join(folder, "package.json"), "utf8"),
  )
  const other = SAME_LICENCE[name]
  const text = readLicence(other ? join(root, "node_modules", other) : folder)
  const address = homepage ? `\n${homepage}` : ""
  return `${"=".repeat(80)}\n${name} ${version} (${license})${address}\n\n${text}`
}

const readLicence = (folder: string) => {
  const files = readdirSync(folder).filter((name) => /^(licen[cs]e|copying|notice)/i.test(name))
  if (!files.length) throw new Error(`${folder} has no licence text: see build/licences.ts`)
  return files.map((name) => readFileSync(join(folder, name), "utf8").trim()).join("\n\n")
}

import { bareSide } from "./bareSide"
import { databaseSide } from "./databaseSide"
import { SAVES } from "./timing"

/** Imports the search only when it is measured, because it loads most of the client. */
const measureSearch = async (count: number) => (await import("./search")).measureSearch(count)

// `run.js` calls these functions from outside of the page.
Object.assign(window, { sides: { database: databaseSide, bare: bareSide }, SAVES, measureSearch })

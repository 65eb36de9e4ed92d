import { bareSide } from "./bareSide"
import { databaseSide } from "./databaseSide"
import { SAVES } from "./timing"

// `run.js` calls these functions from outside of the page.
Object.assign(window, { sides: { database: databaseSide, bare: bareSide }, SAVES })

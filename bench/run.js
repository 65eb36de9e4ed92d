// Compares the local database with a store written by hand for the same queries, and measures the
// search for messages. This file is JavaScript, because Node.js 20 can't run TypeScript.
import { mkdtempSync, rmSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import { chromium } from "playwright-core"
import { createServer, loadEnv } from "vite"

const MESSAGES = 100_000
/**
 * Each size gets its own page and its own database.
 */
const SEARCHED_MESSAGES = [1000, 10_000, 100_000]

/**
 * Key, description and unit of each result, and its target: at most `times` the result of the bare
 * store, or an absolute `limit`.
 */
const FIGURES = [
  ["fill", "fill", "ms", { times: 1.5 }],
  ["openFirst", "open until the newest 50 of a room can be read", "ms", { times: 1.5 }],
  ["openAll", "open until everything can be read", "ms", { times: 1.5 }],
  ["newest", "newest 50 of a topic", "ms", { limit: 0.1 }],
  ["newestCold", "the same, asked for the first time", "ms", { limit: 0.1 }],
  ["unreadAll", "unread counts of all rooms", "ms", { limit: 1 }],
  ["unreadCold", "the same, asked for the first time", "ms", {}],
  ["save", "save until its listener has the rows, 500 results open", "ms", { limit: 0.5 }],
  ["saveWork", "work of the main thread for it, storing included", "ms", { limit: 3 }],
  ["search", "search a word in all texts", "ms", { times: 1.5 }],
  ["memory", "memory", "MB", { times: 1.5 }],
]

const root = join(import.meta.dirname, "..")
/**
 * Holds Vite's cache and the browser's data, so each run starts without databases of an earlier
 * one.
 */
const profile = mkdtempSync(join(tmpdir(), "bench-"))
/**
 * The project's own Vite configuration is not read, so the aliases and constants that the client's
 * code needs are repeated here.
 */
const server = await createServer({
  root,
  configFile: false,
  cacheDir: join(profile, "vite"),
  logLevel: "error",
  resolve: {
    alias: { "@": join(root, "app"), "react-native": join(root, "app/platform/elements") },
  },
  define: {
    __ENVIRONMENT__: JSON.stringify(loadEnv("production", root, "")),
    __VERSION__: '"benchmark"',
  },
  optimizeDeps: { entries: ["bench/index.html"] },
  server: {
    port: 0,
    host: "127.0.0.1",
    // Browsers only provide precise times to isolated pages.
    headers: {
      "Cross-Origin-Opener-Policy": "same-origin",
      "Cross-Origin-Embedder-Policy": "require-corp",
    },
  },
})
await server.listen()
/**
 * Vite translates this TypeScript module, which Node.js couldn't import itself.
 */
const { findChromium } = await server.ssrLoadModule("/e2e/findChromium.ts")
const browser = await chromium.launchPersistentContext(join(profile, "browser"), {
  executablePath: findChromium(),
})

try {
  const database = await measure("database")
  const bare = await measure("bare")
  const search = await measureSearches()
  printTable(database, bare)
  printSearches(search)
} finally {
  // The browser and the server use files in the profile, so they are closed before it is deleted,
  // even after an error.
  await browser.close()
  await server.close()
  rmSync(profile, { recursive: true, force: true })
}

/**
 * Fills the store in one page and reads it in another, so that opening starts from the stored data
 * and the memory of filling isn't counted. The steps depend on each other: `listen` comes before
 * `save`, whose figure includes the open results.
 */
async function measure(side) {
  const filling = await openPage()
  const filled = await run(filling, side, "fill", MESSAGES)
  await filling.close()

  const page = await openPage()
  const session = await browser.newCDPSession(page)
  const before = await heapSize(session)
  const opened = await run(page, side, "read")
  const memory = (await heapSize(session)) - before
  const asked = await run(page, side, "ask")
  await run(page, side, "listen")
  await session.send("Performance.enable")
  // Read after `listen`, so that the work of opening the results isn't counted as work of saving.
  const start = await taskDuration(session)
  const saved = await run(page, side, "save")
  // The work for one save: 300 ms for 100 saves would give 3 ms. `SAVES` is a global of the page,
  // not of this script.
  const saveWork = ((await taskDuration(session)) - start) / (await page.evaluate(() => SAVES))
  await page.close()
  // The keys that the steps return have to match those in `FIGURES`, which `printTable` looks up.
  return { ...filled, ...opened, ...asked, ...saved, saveWork, memory }
}

async function measureSearches() {
  const results = []
  for (const messages of SEARCHED_MESSAGES) {
    const page = await openPage()
    // The function runs in the page, where `measureSearch` is a global. It can't see variables of
    // this script, so the count is passed as an argument.
    const times = await page.evaluate((count) => measureSearch(count), messages)
    results.push({ messages, ...times })
    await page.close()
  }
  return results
}

async function openPage() {
  const page = await browser.newPage()
  page.on("pageerror", (error) => console.error(error))
  await page.goto(`${server.resolvedUrls.local[0]}bench/index.html`)
  // `page.ts` sets all its globals in one call, so once `sides` is there, the others are too.
  await page.waitForFunction(() => "sides" in window)
  return page
}

/**
 * Passes names instead of functions, because only data can be sent to the page.
 */
function run(page, side, step, argument) {
  return page.evaluate(
    ([side, step, argument]) => sides[side][step](argument),
    [side, step, argument],
  )
}

async function heapSize(session) {
  // Without this, objects that are no longer used would count as memory of the store.
  await session.send("HeapProfiler.collectGarbage")
  const { usedSize, backingStorageSize } = await session.send("Runtime.getHeapUsage")
  return (usedSize + backingStorageSize) / 1e6
}

async function taskDuration(session) {
  const { metrics } = await session.send("Performance.getMetrics")
  // The metric is in seconds and grows all the time, so only the difference between two readings
  // tells something.
  return metrics.find(({ name }) => name === "TaskDuration").value * 1000
}

function printTable(database, bare) {
  console.log(`${MESSAGES} messages, 5,000 users, 1,000 rooms\n`)
  const rows = FIGURES.map(([key, name, unit, aim]) => {
    // An absolute limit comes first. Otherwise the bare store sets it: 200 ms there with `times:
    // 1.5` allows 300 ms. With neither, the verdict stays empty.
    const limit = aim.limit ?? (aim.times ? bare[key] * aim.times : undefined)
    const verdict = limit === undefined ? "" : database[key] <= limit ? "reached" : "missed"
    return [name, show(database[key], unit), show(bare[key], unit), show(limit, unit), verdict]
  })
  print([["", "database", "bare store", "aim", ""], ...rows])
}

function printSearches(searches) {
  const rows = searches.map(({ messages, first, all, longest }) => [
    `search ${messages.toLocaleString("en")} messages`,
    ...[first, all, longest].map((time) => show(time, "ms")),
    first <= 50 && longest <= 16 ? "reached" : "missed",
  ])
  print([["", "first found (aim: 50 ms)", "all found", "longest task (aim: 16 ms)", ""], ...rows])
}

function print(table) {
  // The header decides how many columns there are, so each row needs a cell for each of them, even
  // if it is empty.
  const widths = table[0].map((_, column) => Math.max(...table.map((row) => row[column].length)))
  for (const row of table) {
    const cells = row.map((cell, column) =>
      column ? cell.padStart(widths[column] + 2) : cell.padEnd(widths[0]),
    )
    console.log(cells.join("").trimEnd())
  }
  console.log()
}

function show(value, unit) {
  if (value === undefined) return ""
  // Small values keep more digits: 0.0834 becomes "0.083", 12.34 becomes "12.3" and 250.6 becomes
  // "251".
  return `${value.toFixed(value < 1 ? 3 : value < 100 ? 1 : 0)} ${unit}`
}

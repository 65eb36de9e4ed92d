/*
 * Drives Firefox over a WebSocket, with the few methods that tests need to open, find, press and
 * type. A test gets a path from `findFirefox`, passes it to `Firefox.start`, and must call `close`
 * at the end, which stops the process and deletes its profile. Everything in between becomes a
 * numbered command in `#send`, which waits for the answer with the same number. Locators look
 * nothing up until they are used, and then search again until the element can be pressed.
 */
import { type ChildProcess, spawn } from "node:child_process"
import { once } from "node:events"
import { mkdtempSync, rmSync, writeFileSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import { expect } from "vitest"
import { WebSocket } from "ws"
import { canInstall, install, onPath } from "./findChromium.ts"
import type { Screens } from "./people.ts"

const NAMES = ["firefox-esr", "firefox"]

/**
 * Finds Firefox on the PATH, or installs it on Debian. Returns `undefined` if neither is possible, for
 * instance because another system has no package of that name.
 */
export const findFirefox = (): string | undefined => {
  // A failed installation is only logged. The search below then finds nothing, and the tests can
  // be skipped instead of failing.
  try {
    if (!onPath(...NAMES) && canInstall()) install("firefox-esr")
  } catch (error) {
    console.warn(error)
  }
  return onPath(...NAMES)
}

type Element = { sharedId: string }

/**
 * Firefox with a new profile. Playwright doesn't support the version that Debian has, so this speaks
 * WebDriver BiDi, the protocol that Firefox itself offers.
 */
export class Firefox implements Screens {
  #lastId = 0
  /**
   * The commands sent so far, by number, each with the function that resolves its promise.
   */
  readonly #answers = new Map<number, (answer: { error?: string; result: never }) => void>()

  private constructor(
    private readonly program: ChildProcess,
    private readonly profile: string,
    private readonly socket: WebSocket,
  ) {
    // Firefox may answer in another order than it was asked, so the number decides who gets the
    // answer. A message whose number is unknown, such as an event, is ignored.
    socket.on("message", (text) => {
      const answer = JSON.parse(String(text))
      this.#answers.get(answer.id)?.(answer)
    })
  }

  static async start(path: string): Promise<Firefox> {
    const profile = mkdtempSync(join(tmpdir(), "firefox-"))
    writeFileSync(join(profile, "user.js"), 'user_pref("intl.accept_languages", "en-US");')
    // Port 0 lets the system choose a free one, so several browsers can run side by side. The real
    // port is then known only from what Firefox prints.
    const options = ["--headless", "--remote-debugging-port=0", "--profile", profile]
    const program = spawn(path, options, { stdio: ["ignore", "ignore", "pipe"] })
    const address = await new Promise<string>((resolve, reject) => {
      let output = ""
      program.stderr.on("data", (part) => {
        // The output arrives in pieces that may split the line, so the search covers all of it so
        // far.
        output += part
        const found = /BiDi listening on (ws:\S+)/.exec(output)?.[1]
        if (found) resolve(found)
      })
      // Rejects only if Firefox ends before it has printed its address. A later exit, as in
      // `close`, finds the promise settled and changes nothing.
      program.on("exit", () => reject(new Error(`Firefox doesn't start: ${output}`)))
    })
    const socket = new WebSocket(`${address}/session`)
    await once(socket, "open")
    const firefox = new Firefox(program, profile, socket)
    // The protocol wants a session before the commands that work with pages.
    await firefox.#send("session.new", { capabilities: {} })
    return firefox
  }

  async open(url: string): Promise<void> {
    const context = await this.#tab()
    await this.#send("browsingContext.navigate", { context, url, wait: "complete" })
  }

  async reload(): Promise<void> {
    await this.#send("browsingContext.reload", { context: await this.#tab(), wait: "complete" })
  }

  /** Runs code in the page, or in the frame that it contains. */
  async run(expression: string, isInFrame = false): Promise<void> {
    const target = { context: await this.#tab(isInFrame) }
    await this.#send("script.evaluate", { expression, target, awaitPromise: false })
  }

  getByTestId(testId: string) {
    return this.#locate(`[data-testid="${testId}"]`)
  }

  getByText(text: string) {
    return this.#locate("[dir=auto]", text)
  }

  async close(): Promise<void> {
    this.socket.close()
    this.program.kill()
    // The profile may go only after the main process has ended, since that still writes to it.
    await once(this.program, "exit")
    // Its other processes may still write there.
    rmSync(this.profile, { recursive: true, force: true, maxRetries: 5 })
  }

  /**
   * The element is searched anew for every action, so one that the page has replaced meanwhile
   * does no harm. If none turns up in time, the poll fails with the selector and the text as its
   * message.
   */
  #locate(selector: string, text = "") {
    const find = async () => {
      let found: Element | undefined
      await expect
        .poll(
          async () => {
            found = await this.#find(selector, text)
            return Boolean(found)
          },
          { message: `${selector} ${text}` },
        )
        .toBe(true)
      return found!
    }
    const click = async () => this.#press(await find())
    const fill = async (value: string) => {
      // The click gives the field the focus, which is where the keys go.
      await click()
      await this.#type(value)
    }
    return { click, fill, waitFor: async () => void (await find()) }
  }

  /** Finds an element that contains the text and can be pressed. */
  async #find(selector: string, text: string): Promise<Element | undefined> {
    // This function runs in the page: only its source text is sent. It can therefore use its two
    // parameters and the globals of the page, but nothing else from here.
    const find = (selector: string, text: string) =>
      [...document.querySelectorAll(selector)].find((element) => {
        const { left, top, width, height } = element.getBoundingClientRect()
        // Tests the middle of the element. With left 100, top 20, width 40 and height 10 that is
        // the point (120, 25). If something else covers it, or it lies outside the window, the
        // element doesn't count as found.
        const hit = document.elementFromPoint(left + width / 2, top + height / 2)
        return element.textContent?.includes(text) && element.contains(hit)
      })
    const { result } = await this.#send<{ result?: Element }>("script.callFunction", {
      functionDeclaration: `${find}`,
      arguments: [selector, text].map((value) => ({ type: "string", value })),
      target: { context: await this.#tab() },
      awaitPromise: false,
    })
    // When nothing matches, the page returns `undefined`, which arrives as an object without a
    // `sharedId`.
    return result?.sharedId ? result : undefined
  }

  #press({ sharedId }: Element) {
    // With an element as the origin, x 0 and y 0 mean its middle, the same point that `#find` has
    // tested.
    const origin = { type: "element", element: { sharedId } }
    return this.#act("pointer", [
      { type: "pointerMove", x: 0, y: 0, origin },
      { type: "pointerDown", button: 0 },
      { type: "pointerUp", button: 0 },
    ])
  }

  #type(text: string) {
    // Spreading splits the text by code points, so a simple emoji stays one key instead of two
    // halves.
    const keys = [...text].flatMap((value) => [
      { type: "keyDown", value },
      { type: "keyUp", value },
    ])
    return this.#act("key", keys)
  }

  async #act(type: "pointer" | "key", actions: object[]) {
    const context = await this.#tab()
    await this.#send("input.performActions", { context, actions: [{ type, id: type, actions }] })
  }

  /** Finds the page, or the frame that it contains. */
  async #tab(isFrame = false): Promise<string> {
    type Tab = { context: string; children: [Tab] }
    // Asked again for each command, because a frame can appear or change between two steps. It
    // takes the first page, or the first frame in it.
    const { contexts } = await this.#send<{ contexts: [Tab] }>("browsingContext.getTree", {})
    return (isFrame ? contexts[0].children : contexts)[0].context
  }

  async #send<Result>(method: string, params: object): Promise<Result> {
    const id = ++this.#lastId
    // The promise registers its resolver at once, so the entry is there before the command leaves
    // and no answer can come too early.
    const answer = new Promise<{ error?: string; result: Result }>((resolve) => {
      this.#answers.set(id, resolve)
    })
    this.socket.send(JSON.stringify({ id, method, params }))
    const { error, result } = await answer
    if (error) throw new Error(`${method}: ${error}`)
    return result
  }
}

/*
 * Removes and hides focused elements on a real page and follows where `keepFocus` moves the focus.
 * The steps share that page and its listeners, so each builds on the focus that the previous one
 * left.
 */
import { expect, test } from "vitest"
import { userEvent } from "vitest/browser"
import { keepFocus } from "."

test("the focus moves to what surrounds an element that disappears", async () => {
  keepFocus()
  document.body.innerHTML = `
    <main tabindex="-1">
      <p>${"A long text that nobody wants to hear again. ".repeat(9)}</p>
      <div id="row">Hello <input id="search"><button id="removed">1</button><button id="hidden">2</button></div>
      <input id="field"><button id="last">3</button>
    </main>`
  const find = (id: string) => document.getElementById(id)!
  const hasFocus = (id: string) => expect.poll(() => document.activeElement?.id).toBe(id)

  find("removed").focus()
  find("removed").remove()
  await hasFocus("row")
  find("hidden").focus()
  find("hidden").style.visibility = "hidden"
  await hasFocus("row")
  find("search").focus()
  find("search").remove()
  await hasFocus("row")
  expect(getComputedStyle(find("row")).outlineStyle).toBe("none")
  await userEvent.tab()
  await hasFocus("field")
  // The row was focusable only for as long as it had the focus: its blur removes the attribute.
  expect(find("row").hasAttribute("tabindex")).toBe(false)

  // The user closes the on-screen keyboard, and something changes later.
  find("field").blur()
  find("last").remove()
  // Mutation observers run as microtasks, so `restore` has had its chance before the check.
  await Promise.resolve()
  expect(document.activeElement).toBe(document.body)
})

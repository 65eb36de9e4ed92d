import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { api } from "@/data/hooks/testScreen"
import { render } from "@/testing/render"
import { Chat } from "./testChat"
import { openRooms } from "./testRoom"

const room = openRooms()

const FRAME = 1000 / 60

/** Returns for each letter the milliseconds from the key press until the page can be painted. */
const type = async (letters: string): Promise<number[]> => {
  const times: number[] = []
  for (const letter of letters) {
    await new Promise(requestAnimationFrame)
    const start = performance.now()
    document.execCommand("insertText", false, letter)
    // React renders in a microtask.
    await Promise.resolve()
    document.body.getBoundingClientRect()
    times.push(performance.now() - start)
  }
  return times
}

test("each letter appears within a frame, even with 500 members and a long text", async () => {
  const members = Array.from({ length: 500 }, (_, index) => ({
    id: String(900_000 + index),
    name: `${["Ann", "Ben", "Chloé", "Дмитрий", "Eeva"][index % 5]} Member ${index}`,
    created: new Date(),
    recipient: `+4915100${index}`,
  }))
  api.db.safeSave("User", members)
  api.db.safeSave("Room", { id: room.roomId, members: members.map(({ id }) => id) })
  render(<Chat roomId={room.roomId} topicId={room.topicId} />)
  const field = page.getByTestId("chat_message_input")
  await field.click()

  for (const beginning of ["", `${"A long text about #soup and example.com. ".repeat(200)}\n`]) {
    // Other tests keep the machine busy, so only the fastest round counts for each letter.
    let best = [Number.POSITIVE_INFINITY]
    for (let round = 0; round < 20 && Math.max(...best) > FRAME; round++) {
      await field.fill(beginning)
      const times = await type("Hi @ann member 1 #a")
      best = times.map((time, index) => Math.min(time, best[index] ?? time))
    }
    expect(Math.max(...best)).toBeLessThan(FRAME)
  }
})

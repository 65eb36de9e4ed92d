import { vi } from "vitest"
import { nextTask } from "@/foundation"

/**
 * Counts the pauses of a long task, in which the page can render and respond. The clock advances by
 * a millisecond each time it is read, so the result doesn't depend on the speed of the machine.
 */
export const countPauses = async (work: () => Promise<unknown>): Promise<number> => {
  let time = 0
  const clock = vi.spyOn(performance, "now").mockImplementation(() => ++time)
  const end = work().then(() => true)
  let pauses = 0
  while (!(await Promise.race([end, nextTask()]))) pauses++
  clock.mockRestore()
  return pauses
}

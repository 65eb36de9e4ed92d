/**
 * Lets the page render and respond to the user between two parts of a long task. Doesn't use a
 * timer, because in a hidden page timers run at most once a second.
 */
export const nextTask = (): Promise<void> =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })

import { sleep } from "@/foundation"

/** Waits until the live list isn't empty, but no longer than `retries` times `delay` ms. */
export const waitForEntities = async <List extends { readonly length: number } | undefined>(
  entities: List,
  retries = 3,
  delay = 200,
): Promise<List> => {
  for (let waits = 0; entities?.length === 0 && waits < retries; waits++) await sleep(delay)
  return entities
}

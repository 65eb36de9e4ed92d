import { sleep } from "@/foundation"

/** Gives the live list back as soon as something is in it, at the latest after so many waits. */
export const waitForEntities = async <List extends { readonly length: number } | undefined>(
  entities: List,
  retries = 3,
  delay = 200,
): Promise<List> => {
  for (let waits = 0; entities?.length === 0 && waits < retries; waits++) await sleep(delay)
  return entities
}

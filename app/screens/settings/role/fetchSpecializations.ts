/*
 * Loads the specializations and moves a few chosen ids to the front.
 */
import { Api } from "@/data/services"

export type Specialization = { id: number; name: string }

/** The most frequent ones come first. */
export const fetchSpecializations = async (): Promise<Specialization[]> => {
  const { data } = await Api.getInstance().http.getSpecializationList()
  const all = (data ?? []) as Specialization[]
  // Ids 42, 49 and 41 rank 0, 1 and 2. The rest share rank 3 and keep the service's order, because
  // the sort is stable.
  return all.toSorted((one, other) => rankOf(one) - rankOf(other))
}

const FREQUENT = [42, 49, 41]

const rankOf = ({ id }: Specialization) =>
  FREQUENT.includes(id) ? FREQUENT.indexOf(id) : FREQUENT.length

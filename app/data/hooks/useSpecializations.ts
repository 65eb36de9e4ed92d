import { Api } from "@/data/services"
import { useAsync } from "@/ui/hooks"

/** A doctor's field of medicine. */
export type Specialization = { id: number; name: string }

/** All fields of medicine, the most frequent ones first. The list is empty until it has arrived. */
export const useSpecializations = (): readonly Specialization[] => {
  const [specializations = []] = useAsync(fetchSpecializations)
  return specializations
}

const fetchSpecializations = async (): Promise<Specialization[]> => {
  const { data } = await Api.getInstance().http.getSpecializationList()
  const all = (data ?? []) as Specialization[]
  return all.toSorted((one, other) => rankOf(one) - rankOf(other))
}

const FREQUENT = [42, 49, 41]

const rankOf = ({ id }: Specialization) =>
  FREQUENT.includes(id) ? FREQUENT.indexOf(id) : FREQUENT.length

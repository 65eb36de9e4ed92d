import { quote } from "@/platform/database"

export type Comparison = "==" | "!=" | "<" | "<=" | ">" | ">="
type Value = string | number | boolean
type Values = readonly Value[] | null | undefined

/**
 * Creates conditions that compare a field with a list of values. Add parentheses when you combine
 * them with other conditions.
 */
export const Query = {
  create(
    joiner: "OR" | "AND",
    field: string,
    values: Values,
    comparison: Comparison = "==",
  ): string {
    if (!values?.length) return `${field} == "-1"` // No record has this value.
    return values
      .map((value) => `${field} ${comparison} ${typeof value === "string" ? quote(value) : value}`)
      .join(` ${joiner} `)
  },

  OR: (field: string, values: Values, comparison?: Comparison): string =>
    Query.create("OR", field, values, comparison),

  AND: (field: string, values: Values, comparison?: Comparison): string =>
    Query.create("AND", field, values, comparison),
}

import { quote } from "@/platform/database"

export type Comparison = "==" | "!=" | "<" | "<=" | ">" | ">="
type Value = string | number | boolean
type Values = readonly Value[] | null | undefined

/**
 * Filters that compare one field with a list of values. Put parentheses around them where they
 * meet other conditions.
 */
export const Query = {
  create(
    joiner: "OR" | "AND",
    field: string,
    values: Values,
    comparison: Comparison = "==",
  ): string {
    if (!values?.length) return `${field} == "-1"` // No record has it.
    return values
      .map((value) => `${field} ${comparison} ${typeof value === "string" ? quote(value) : value}`)
      .join(` ${joiner} `)
  },

  OR: (field: string, values: Values, comparison?: Comparison): string =>
    Query.create("OR", field, values, comparison),

  AND: (field: string, values: Values, comparison?: Comparison): string =>
    Query.create("AND", field, values, comparison),
}
